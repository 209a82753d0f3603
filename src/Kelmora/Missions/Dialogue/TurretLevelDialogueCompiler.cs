using Kelmora.Foundation;
using Kelmora.ScriptingV2;
using Routine = Kelmora.ScriptingV2.Routine;

namespace Kelmora.Missions;

/// <summary>
/// Compiles the scripts of a <see cref="DialogueManager"/>: the words of the language and of the game, and the names it knows.
/// </summary>
public sealed partial class TurretLevelDialogueCompiler(DialogueManager manager) : IInstructionCompiler
{
    public DialogueManager Manager { get; } = manager;

    /// <summary>What the last compiled script requires.</summary>
    public RequirementData Requirements { get; private set; } = RequirementData.None;

    public Routine? Compile(RoutineReference reference) => RoutineCompiler.Compile(reference, this);

    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler)
    {
        if (parser.Match("#pragma "))
        {
            parser.DoWS();
            if (RequirementData.Parse(ref parser, compiler, out var requirement))
                Requirements = requirement;
            else
                compiler.Report(parser, "Unknown directive " + parser.TakeWord());
            return compiler.Accept();
        }
        if (parser.Match('$'))
        {
            var name = parser.CreateItem();
            var thing = Manager.Variables?.GetValueAs(name, compiler.Expression.RequiredType);
            if (thing is null)
                compiler.Report(name, Manager.Variables?.GetIndex(name) >= 0
                    ? $"${name.S} is no {compiler.Expression.RequiredType?.Name}" : $"There is nothing called ${name.S}");
            return compiler.PushObject(thing);
        }
        if (DefaultInstructions.Default.Compile(ref parser, compiler) is { IsValid: true } builtIn)
            return builtIn;
        return Game.Instance?.Scripting?.Compile(ref parser, compiler) ?? default;
    }
}
