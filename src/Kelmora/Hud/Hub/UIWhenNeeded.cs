using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Keeps a part of the screen away until the player has a use for it: whoever lands sees one thing to do, and no buttons without words.</summary>
public sealed class UIWhenNeeded : UIPlayComponent
{
    private const float FadeRate = 4;

    private CanvasGroup? _group;
    private bool _isNeeded;

    /// <summary>Once the player looks around by himself; where no story guides him, from the start.</summary>
    public static Func<World, bool> Exploring => static world => world.MissionSystemV2 is not { IsLive: true } missions || missions.GetHasStartedExploring();

    /// <summary>Asked several times a second. Nothing is needed before there is a world.</summary>
    public Func<World, bool> IsNeeded { get; set; } = Exploring;

    protected override void OnCreate()
    {
        _group = Get<CanvasGroup>() ?? SceneObject.Add<CanvasGroup>();
        Look();
        _group.Alpha = _isNeeded ? 1 : 0;
    }

    protected override void OnFrame()
    {
        if (Pace.IsDue(this))
            Look();
        _group!.Alpha = Scalar.MoveTowards(_group.Alpha, _isNeeded ? 1 : 0, FadeRate * Clock.UnscaledFrameTime);
    }

    private void Look()
    {
        _isNeeded = World is { } world && IsNeeded(world);
        _group!.BlocksHits = _group.Interactable = _isNeeded;
    }
}
