using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.Missions;

/// <summary>
/// The words with which the scripts of missions act in the world, and ask about it. A new word is a command class inside this
/// one, with its name in the attribute. What it does while its block is open it has to undo in the end, whatever became of the thing.
/// </summary>
public sealed partial class MissionTasksV2 : IMissionCompiler
{
    private static readonly WordTable Words = new(typeof(MissionTasksV2));

    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler, MissionCompiler mission)
    {
        if (!IsAddress(parser, "Player") && compiler.MatchKeyword(ref parser, "Player"))
            return compiler.PushCommand<GetPlayer>();
        if (!IsAddress(parser, "ActiveSegment") && compiler.MatchKeyword(ref parser, "ActiveSegment"))
            return compiler.PushCommand(new DynamicResolve("ActiveSegment", typeof(BaseSegment)));
        if (Words.Compile(ref parser, compiler) is { IsValid: true } word)
            return word;
        if (Game.Instance?.Scripting is { } common && common.Compile(ref parser, compiler) is { IsValid: true } shared)
            return shared;
        return CompileAddress(ref parser, compiler, mission);
    }

    private static MissionInstanceV2? Self(CommandContext context) => context.Context as MissionInstanceV2;

    /// <summary>Reads the next argument as the name of a thing, and looks it up.</summary>
    private static T? TakeVariable<T>(ref TextParser arguments, RoutineCompiler compiler) where T : class =>
        MissionCompiler.Of(compiler).RequireVariable<T>(arguments.TakeParameter().Value.TrimQuotes(), compiler);

    /// <summary>Reads the next argument as the address of a thing, and looks it up.</summary>
    private static T? TakeTarget<T>(ref TextParser arguments, RoutineCompiler compiler) where T : class =>
        MissionCompiler.Of(compiler).RequireTarget<T>(arguments.TakeParameter().Value, compiler);

    private static string TakeName(ref TextParser arguments) => arguments.TakeParameter().Value.TrimQuotes().S;

    /// <summary>Offers the squad an order for as long as the block is open.</summary>
    private static void Offer(CommandContext context, Units.Task task)
    {
        context.UserDataObject = task;
        Self(context)?.RegisterTaskOverride(task, true);
    }

    private static void Withdraw(CommandContext context)
    {
        if (context.UserDataObject is not Units.Task task)
            return;
        context.UserDataObject = null;
        Self(context)?.RegisterTaskOverride(task, false);
        task.Cancel();
    }

    /// <summary>Does something with a part of the HUD as soon as that is loaded. Several calls are carried out in their order.</summary>
    private static async ValueTask WithScreen<T>(Func<UIPlay, CrossSceneReference<T>?> part, Action<T> act) where T : Component
    {
        if (Game.Instance?.PlayUIRef is { } reference && await reference is { } screen && part(screen) is { } wanted && await wanted is { } panel)
            act(panel);
    }

    private static bool IsAddress(TextParser parser, string start) => parser.MatchWord(start) && parser.PeekMatch('.');

    /// <summary>Reads the address of a thing where a word was expected: PlayUI."Bar".</summary>
    private static CompileResult CompileAddress(ref TextParser parser, RoutineCompiler compiler, MissionCompiler mission)
    {
        if (compiler.Expression.RequiredType is not { } type || !char.IsLetter(parser.PeekChar()) || !mission.KnowsAddress(parser))
            return default;
        var start = parser;
        do
        {
            parser.CreateItem();
            if (parser.PeekMatch('(') || parser.PeekMatch('['))
                parser.CreateItem();
        }
        while (parser.Match('.'));
        return compiler.PushObject(mission.RequireTarget(start.CreateSub(parser.I - start.I), type, compiler));
    }
}
