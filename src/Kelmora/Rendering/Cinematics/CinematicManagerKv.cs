namespace Kelmora.Rendering;

/// <summary>Changes the view behind black: it fades out, the cinematics change places, and it fades in again.</summary>
public sealed class CinematicManagerKv : CinematicManager
{
    private const float FadeSeconds = 0.5f;
    private const float HoldSeconds = 1;

    /// <summary>Lies over the whole screen.</summary>
    public ColourOverlays? Overlay;

    private ColourOverlays.Reference _overlayColor;

    /// <summary>Whether the picture fades to a film, or back from one, now.</summary>
    public static bool IsFading => Instance is CinematicManagerKv { Overlay.IsLive: true };

    protected override void ActivateCinematic(CinematicBase? cinematic)
    {
        if (cinematic == ActiveCinematic)
        {
            // It was about to leave, or another about to come: the view stays where it is.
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
        // A layer that is gone hides nothing any more.
        if (BoundCinematic != ActiveCinematic && _overlayColor.Activation is < 0 or >= 1)
            SetActiveCinematic(BoundCinematic);
    }
}
