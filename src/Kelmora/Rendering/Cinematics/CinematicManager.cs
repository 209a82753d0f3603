using Kelmora.Engine.Animation;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>Lets one cinematic at a time have the view.</summary>
public class CinematicManager : Singleton<CinematicManager>
{
    /// <summary>Seconds after the start in which a film cuts in.</summary>
    private const float StartSeconds = 1;

    private readonly float _loadTime = Clock.Time;

    private CinematicLoader _loader;

    // A cinematic's scene stays until the view has left it.
    private SceneLoader.LoadHook _cinematicLoader;
    private SceneLoader.LoadHook _activeHook;

    /// <summary>What is wanted: a cinematic, or one whose scene still loads.</summary>
    public readonly record struct CinematicLoader(CrossSceneReference<CinematicBase>? QueuedCinematic, CinematicBase? BoundCinematic)
    {
        public bool IsValid => BoundCinematic is not null || QueuedCinematic is { IsValid: true };
    }

    /// <summary>Has the view now.</summary>
    public CinematicBase? ActiveCinematic { get; private set; }

    /// <summary>Should have the view.</summary>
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

    /// <summary>Brings in its scene first.</summary>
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

    /// <summary>A cinematic is there; perhaps it was waited for.</summary>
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

    /// <summary>None for the usual.</summary>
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
        // One that is over while the next is on its way ends when that one comes.
        if (ActiveCinematic is { } active && active == BoundCinematic && active.GetIsComplete() && active.Director is null or { EndMode: TimelineEnd.None })
            EndCinematic();
    }
}
