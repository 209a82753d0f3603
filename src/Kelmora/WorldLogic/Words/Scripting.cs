using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

/// <summary>
/// The commands of this game for the scripts of missions and turret levels, such as dialogues, sounds and timers. Each
/// of them has a file of its own in this folder.
/// </summary>
/// <remarks>
/// A command gets the parts of the game from its context, by their type, and does nothing when one is missing. A
/// mission provides the squad, the camera, the interface and the world.
/// </remarks>
public sealed partial class Scripting : Component, IInstructionCompiler
{
    private static readonly WordTable Words = new(typeof(Scripting));

    private static UIPlay? PlayUI => Game.Instance?.PlayUI;

    public CompileResult Compile(ref TextParser parser, RoutineCompiler compiler)
    {
        if (RoutineCompiler.MatchWord(ref parser, "IsMapOpen", out _))
            return compiler.PushCommand(GetBoolValue.IsMapOpen);
        if (RoutineCompiler.MatchWord(ref parser, "IsBaseMode", out _))
            return compiler.PushCommand(GetBoolValue.IsBaseMode);
        // Other names after "PlayUI." belong to another set of words, which is tried next.
        if (parser.MatchExp("PlayUI"))
        {
            if (parser.Match("BasesButton"))
                return compiler.PushCommand(GetObjectValue.BasesButton);
            if (parser.Match("ExploreButton"))
                return compiler.PushCommand(GetObjectValue.ExploreButton);
        }
        return Words.Compile(ref parser, compiler);
    }

    /// <summary>A command that returns true or false about the interface.</summary>
    public sealed class GetBoolValue(Func<bool> getter) : ICommandValue
    {
        internal static readonly GetBoolValue IsMapOpen = new(static () => PlayUI?.MapView?.GetObjectNoLoad() is { IsActive: true });
        internal static readonly GetBoolValue IsBaseMode = new(static () => PlayUI is { ViewMode: UIPlay.ViewModes.Base });

        public EvalVariable GetValue(CommandContext context) => getter();
    }

    /// <summary>A command that returns a part of the interface.</summary>
    public sealed class GetObjectValue(Func<object?> getter) : ICommandValue
    {
        internal static readonly GetObjectValue BasesButton = new(static () => PlayUI?.ModeSelectUI?.BtnBase?.Transform);
        internal static readonly GetObjectValue ExploreButton = new(static () => PlayUI?.ModeSelectUI?.BtnExplore);

        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(getter());
    }
}
