using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>A scene that owns the view for a while: it brings its own camera, and perhaps a timeline that it plays.</summary>
/// <remarks>Begin and end it through the <see cref="CinematicManager"/>. Its object may be off until then.</remarks>
public class CinematicBase : Component
{
    /// <summary>The last moments of a timeline count as its end.</summary>
    private const float EndMargin = 0.05f;

    public Transitions Transition = Transitions.CameraLerp;

    /// <summary>Only shows the camera stack where to look from.</summary>
    public Camera? Camera;

    public Timeline? Director;

    /// <summary>How the view comes to it, and goes back.</summary>
    public enum Transitions
    {
        None = 0,
        CameraLerp = 1,
        FadeOutIn = 2,
    }

    public virtual bool GetIsSkippable() => true;

    public virtual bool GetIsComplete() => Director is null || Director.Time >= Director.Duration - EndMargin;

    public virtual CameraTransition GetCameraTransition(bool enable) =>
        (CinematicManager.Instance.IsAlive() ? CinematicManager.Instance.GetTransitionOverride() : null)
        ?? (Transition == Transitions.CameraLerp ? CameraTransition_Simple.DefaultSlow : CameraTransition_Instant.Default);

    /// <summary>Takes the view, or gives it back. Without a timeline it stays to be seen until it ends.</summary>
    public virtual void RegisterAcitvation(bool enable)
    {
        if (enable)
            SceneObject.Active = true;
        MoveCamera(enable);
        if (enable)
        {
            Director?.Play();
            return;
        }
        if (Director is not null)
        {
            Director.Time = Director.Duration;
            Director.Stop();
        }
        SceneObject.Active = false;
    }

    protected override void OnCreate()
    {
        if (Camera is not null)
            Camera.Enabled = false;
        CinematicManager.Instance?.RegisterCinematicInstance(this, true);
    }

    protected override void OnFirstFrame()
    {
        if (CinematicManager.Instance?.ActiveCinematic == this)
            return;
        Log.Warning("Cinematic self-disabling", this);
        SceneObject.Active = false;
    }

    protected override void OnDestroy() => CinematicManager.Instance?.RegisterCinematicInstance(this, false);

    private void MoveCamera(bool enable)
    {
        if (Camera is null || !CameraManager.Instance.IsAlive())
            return;
        var transition = GetCameraTransition(enable);
        CameraManager.Instance.PushPopCamera(Camera, enable, transition);
        // What it showed last blends out after its object is off.
        if (!enable)
            CameraManager.Instance.ImmortalizeCamera(Camera);
    }
}
