using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>A scene that takes over the view for a while. It has a camera of its own, and may play a timeline.</summary>
/// <remarks>Use the <see cref="CinematicManager"/> to begin and end it. Its object may be switched off until then.</remarks>
public class CinematicBase : Component
{
    /// <summary>The seconds before the end of a timeline that count as its end.</summary>
    private const float EndMargin = 0.05f;

    public Transitions Transition = Transitions.CameraLerp;

    /// <summary>The camera of the scene. It is never switched on, but tells the camera manager where to look from.</summary>
    public Camera? Camera;

    public Timeline? Director;

    /// <summary>How the view changes to the cinematic and back.</summary>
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

    /// <summary>Takes over the view, or gives it back. The object of the scene is only active in between.</summary>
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
        // The camera's last view is still needed for the transition, after its object has been switched off.
        if (!enable)
            CameraManager.Instance.ImmortalizeCamera(Camera);
    }
}
