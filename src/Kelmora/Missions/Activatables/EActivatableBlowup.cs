using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;

namespace Kelmora.Missions;

/// <summary>A thing to be blown up. The view turns to it, and what is left of it stays.</summary>
public partial class EActivatableBlowup : ActivatableEntity, IActivatableProgress
{
    private const float Fuse = 1.5f;
    private const float Return = 0.5f;

    public ImpactEffect? ExplosionEffect;

    /// <summary>Played until it blows up.</summary>
    public AudioClipBundle? Sound_Fuse;

    /// <summary>How far the view turns on its way to the explosion, in degrees.</summary>
    public float CameraPivotAngle;

    /// <summary>Shown after the explosion. It stands beside the object, not in it.</summary>
    public SceneObject? RubbleGO;

    public virtual bool IsInProgress { get; private set; }

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        if (activated && isUserAction && World is { SceneObject.IsLive: true } world)
            world.Run(BlowUp());
        else
            ShowState();
    }

    private void ShowState()
    {
        SceneObject.Active = !IsActivated;
        if (RubbleGO.IsAlive())
            RubbleGO.Active = IsActivated;
    }

    private IEnumerator<Wait> BlowUp()
    {
        var focus = new CameraFocusOnSelf(Transform, CameraPivotAngle);
        var fuse = Sound_Fuse.Begin().RequireInstance().SetPosition(Position).SetLooping(true).Play();
        IsInProgress = true;
        if (CameraManager.Instance.IsAlive())
            CameraManager.Instance.AddModifier(focus);
        try
        {
            yield return Wait.Seconds(Fuse);
            fuse.Stop();
            ExplosionEffect?.InvokeAt(Position, 1);
            ShowState();
            yield return Wait.Seconds(focus.Duration - Fuse - Return);
            IsInProgress = false;
            yield return Wait.Seconds(Return);
        }
        finally
        {
            fuse.Stop();
            IsInProgress = false;
            if (CameraManager.Instance.IsAlive())
                CameraManager.Instance.RemoveModifier(focus);
        }
        yield return Wait.Frame;
    }
}
