using Kelmora.Foundation;
using Kelmora.ScriptingV2;
using Routine = Kelmora.ScriptingV2.Routine;

namespace Kelmora.Missions;

/// <summary>
/// Compiles the scripts of missions: the words of the language, of missions and of the game, and the names that the mission
/// gives to things. Names are looked up while the script is compiled.
/// </summary>
public sealed partial class MissionCompiler : IInstructionCompiler
{
    public static readonly List<IMissionCompiler> InstructionSets = [new MissionTasksV2()];

    private static readonly WordTable Words = new(typeof(MissionCompiler));

    private MissionCompiler(MissionInstanceV2? instance) => Instance = instance;

    public MissionInstanceV2? Instance { get; }
    public MissionV2? Mission => Instance?.Mission;

    /// <summary>Collects what the script needs; null when the script is compiled to run.</summary>
    public MetaCollector? Collector { get; private init; }

    /// <summary>The compiler for the script of a mission, or with null for a script without one.</summary>
    public static MissionCompiler Require(MissionInstanceV2? instance) => new(instance);

    /// <summary>The mission compiler for which a word is compiled: it knows the names in the word's arguments.</summary>
    public static MissionCompiler Of(RoutineCompiler compiler) => compiler.Instructions as MissionCompiler ?? Require(null);

    /// <param name="name">The name of the script in the log.</param>
    public static Routine? CompileRoutine(string text, MissionInstanceV2? instance, string name = "mission") =>
        CompileRoutine(text, Require(instance), name);

    /// <summary>Finds out what the script of a mission needs before it runs.</summary>
    public static void CollectMeta(MissionV2 mission)
    {
        if (mission.Routine.RequireAsset() is not { } text)
            return;
        var collector = new MetaCollector();
        CompileRoutine(text, new MissionCompiler(new MissionInstanceV2(mission.System, mission)) { Collector = collector }, mission.Routine.ToString());
        mission.CompileFlags = collector.Flags;
        mission.TurretLevelRequirements = collector.TurretLevelRequirements;
    }

    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler)
    {
        if (DefaultInstructions.Default.Compile(ref parser, compiler) is { IsValid: true } builtIn)
            return builtIn;
        if (parser.Match("#pragma "))
            return CompileDirective(ref parser, compiler);
        if (Mission is IMissionCompiler own && own.Compile(ref parser, compiler, this) is { IsValid: true } special)
            return special;
        if (RoutineCompiler.MatchWord(ref parser, "Static", out var name))
            return CompileVariable(name, compiler);
        if (parser.Match('$'))
            return CompileVariable(parser.CreateItem(), compiler);
        if (Words.Compile(ref parser, compiler) is { IsValid: true } word)
            return word;
        foreach (var set in InstructionSets)
            if (set.Compile(ref parser, compiler, this) is { IsValid: true } result)
                return result;
        return default;
    }

    private static Routine? CompileRoutine(string text, MissionCompiler instructions, string name)
    {
        var compiler = RoutineCompiler.Initialise(instructions, name);
        compiler.CompileDeclareVariable(Variable.Types.Object, "Mission", isExtern: true);
        return compiler.CompileRoutine(new TextParser(text));
    }

    private CompileResult CompileDirective(ref TextParser parser, RoutineCompiler compiler)
    {
        parser.DoWS();
        if (TurretLevelDialogueCompiler.RequirementData.Parse(ref parser, compiler, out var requirement))
            Collector?.MarkRequirement(requirement);
        else if (parser.Match("no-await-area"))
            Collector?.MarkNoAwaitArea();
        else
            compiler.Report(parser, "Unknown directive " + parser.TakeWord());
        return compiler.Accept();
    }

    private CompileResult CompileVariable(TextParser name, RoutineCompiler compiler) =>
        compiler.PushObject(RequireVariable(name, compiler.Expression.RequiredType, compiler));
}
