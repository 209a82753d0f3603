using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>
/// Hides a part of the screen until the player needs it, so that a new player isn't confused by buttons that he can't use yet.
/// </summary>
public sealed class UIWhenNeeded : UIPlayComponent
{
    private const float FadeRate = 4;

    private CanvasGroup? _group;
    private bool _isNeeded;

    /// <summary>True once the player may explore by himself; without missions, from the start.</summary>
    public static Func<World, bool> Exploring => static world => world.MissionSystemV2 is not { IsLive: true } missions || missions.GetHasStartedExploring();

    /// <summary>Whether the part is needed, checked several times a second. Never checked before there is a world.</summary>
    public Func<World, bool> IsNeeded { get; set; } = Exploring;

    protected override void OnCreate() => _group = Get<CanvasGroup>() ?? SceneObject.Add<CanvasGroup>();

    /// <summary>When a page opens, what is not needed isn't seen even for a moment.</summary>
    protected override void OnEnable()
    {
        Look();
        _group!.Alpha = _isNeeded ? 1 : 0;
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
