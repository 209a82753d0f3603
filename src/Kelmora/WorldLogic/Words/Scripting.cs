using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

/// <summary>
/// The words that scripts of missions and turret levels have for this game: speech, sounds, shaking, timers. Each is a
/// command in a file of its own beside this one.
/// </summary>
/// <remarks>
/// What a word needs of the game it asks its context for, by type, and does without what is not there: a mission supplies
/// the squad, the play camera, the HUD and the world.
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
        // Another name behind the point is for whoever is asked next.
        if (parser.MatchExp("PlayUI"))
        {
            if (parser.Match("BasesButton"))
                return compiler.PushCommand(GetObjectValue.BasesButton);
            if (parser.Match("ExploreButton"))
                return compiler.PushCommand(GetObjectValue.ExploreButton);
        }
        return Words.Compile(ref parser, compiler);
    }

    /// <summary>Answers yes or no about the interface.</summary>
    public sealed class GetBoolValue(Func<bool> getter) : ICommandValue
    {
        internal static readonly GetBoolValue IsMapOpen = new(static () => PlayUI?.MapView?.GetObjectNoLoad() is { IsActive: true });
        internal static readonly GetBoolValue IsBaseMode = new(static () => PlayUI is { ViewMode: UIPlay.ViewModes.Base });

        public EvalVariable GetValue(CommandContext context) => getter();
    }

    /// <summary>Names a part of the interface.</summary>
    public sealed class GetObjectValue(Func<object?> getter) : ICommandValue
    {
        internal static readonly GetObjectValue BasesButton = new(static () => PlayUI?.ModeSelectUI?.BtnBase?.Transform);
        internal static readonly GetObjectValue ExploreButton = new(static () => PlayUI?.ModeSelectUI?.BtnExplore);

        public EvalVariable GetValue(CommandContext context) => EvalVariable.CreateAny(getter());
    }
}
