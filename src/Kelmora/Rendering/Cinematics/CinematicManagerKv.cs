namespace Kelmora.Rendering;

/// <summary>Changes cinematics behind a black screen: fades out, replaces the cinematic, and fades in again.</summary>
public sealed class CinematicManagerKv : CinematicManager
{
    private const float FadeSeconds = 0.5f;
    private const float HoldSeconds = 1;

    /// <summary>The layer over the whole screen.</summary>
    public ColourOverlays? Overlay;

    private ColourOverlays.Reference _overlayColor;

    /// <summary>Whether the picture fades to a film, or back from one, now.</summary>
    public static bool IsFading => Instance is CinematicManagerKv { Overlay.IsLive: true };

    protected override void ActivateCinematic(CinematicBase? cinematic)
    {
        if (cinematic == ActiveCinematic)
        {
            // The change was cancelled before it happened, so the view stays and the screen fades in again.
            _overlayColor.End(0);
            SceneObject.Active = cinematic is not null;
            return;
        }
        SceneObject.Active = true;
        if (Game.Instance is { HasGameStarted: true } && !_overlayColor.IsValid && Overlay.IsAlive())
            _overlayColor = Overlay.Create(Color.Black, FadeSeconds, FadeSeconds, float.MaxValue);
    }

    protected override void SetActiveCinematic(CinematicBase? cinematic)
    {
        base.SetActiveCinematic(cinematic);
        if (ActiveCinematic == BoundCinematic)
            _overlayColor.End(HoldSeconds);
    }

    protected override void OnAfterFrame()
    {
        // When the black layer is gone, the cinematic has to change at once.
        if (BoundCinematic != ActiveCinematic && _overlayColor.Activation is < 0 or >= 1)
            SetActiveCinematic(BoundCinematic);
    }
}
