using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>Shows one cinematic at a time.</summary>
public class CinematicManager : Singleton<CinematicManager>
{
    /// <summary>Cinematics that begin within this many seconds after the start are shown without a transition.</summary>
    private const float StartSeconds = 1;

    private readonly float _loadTime = Clock.Time;

    private CinematicLoader _loader;

    // The scene of a cinematic stays loaded until the view has left it.
    private SceneLoader.LoadHook _cinematicLoader;
    private SceneLoader.LoadHook _activeHook;

    /// <summary>The cinematic to show, or a reference while its scene is still loading.</summary>
    public readonly record struct CinematicLoader(CrossSceneReference<CinematicBase>? QueuedCinematic, CinematicBase? BoundCinematic)
    {
        public bool IsValid => BoundCinematic is not null || QueuedCinematic is { IsValid: true };
    }

    /// <summary>The cinematic that is shown now.</summary>
    public CinematicBase? ActiveCinematic { get; private set; }

    /// <summary>The cinematic that should be shown.</summary>
    public CinematicBase? BoundCinematic => _loader.BoundCinematic;

    public bool HasCinematic => _loader.IsValid;
    public bool IsTransitioning => _loader.QueuedCinematic is not null || BoundCinematic != ActiveCinematic;
    public bool IsCinematicActive => ActiveCinematic is { } active ? !active.GetIsComplete() : _loader.IsValid;

    public void BeginCinematic(CinematicBase cinematic)
    {
        _cinematicLoader.Dispose();
        _loader = default;
        SetBoundCinematic(cinematic);
    }

    /// <summary>Loads the scene of a cinematic, and then shows it.</summary>
    public void BeginCinematic(CrossSceneReference<CinematicBase> cinematicReference)
    {
        _cinematicLoader.Dispose();
        var isLoaded = cinematicReference.Scene.GetScene() is { IsLoaded: true };
        _cinematicLoader = new SceneLoader.LoadHook(cinematicReference.Scene);
        if (isLoaded && cinematicReference.ResolveObjectNoLoad() is { } cinematic)
            SetBoundCinematic(cinematic);
        else if (_cinematicLoader.IsValid)
            _loader = new(cinematicReference, null);
    }

    /// <summary>Called when a cinematic is created or destroyed. Shows it if its scene was being loaded for that.</summary>
    public void RegisterCinematicInstance(CinematicBase cinematic, bool enable)
    {
        if (enable && _loader.QueuedCinematic is { IsValid: true } queued && queued.ObjectName == cinematic.SceneObject.Name)
            SetBoundCinematic(cinematic);
    }

    public void EndCinematic()
    {
        _cinematicLoader.Dispose();
        SetBoundCinematic(null);
    }

    /// <summary>The transition that replaces that of the cinematic; null to keep that.</summary>
    public CameraTransition? GetTransitionOverride() =>
        Clock.Time - _loadTime < StartSeconds ? CameraTransition_Instant.Default : null;

    protected virtual void SetBoundCinematic(CinematicBase? cinematic)
    {
        _loader = new(null, cinematic);
        ActivateCinematic(cinematic);
    }

    protected virtual void ActivateCinematic(CinematicBase? cinematic) => SetActiveCinematic(cinematic);

    protected virtual void SetActiveCinematic(CinematicBase? cinematic)
    {
        if (ActiveCinematic.IsAlive())
            ActiveCinematic.RegisterAcitvation(false);
        _activeHook.Dispose();
        _activeHook = _cinematicLoader;
        _cinematicLoader = default;
        ActiveCinematic = cinematic;
        SceneObject.Active = cinematic is not null;
        cinematic?.RegisterAcitvation(true);
    }

    protected override void OnFrame()
    {
        // While the next cinematic is coming, a complete one stays until it is replaced.
        if (ActiveCinematic is { } active && active == BoundCinematic && active.GetIsComplete() && active.Director is null or { EndMode: TimelineEnd.None })
            EndCinematic();
    }
}
