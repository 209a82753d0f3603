using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>
/// An object that the player blows up. The view turns to the bang, and the rubble stays. A script lets the fuse burn before that:
/// PlayAnimation($RockFall, "Burn").
/// </summary>
public partial class EActivatableBlowup : ActivatableEntity, IActivatableProgress, IEntityAnimatable
{
    private const string Burning = "Burn";
    private const float Fuse = 1.5f;
    private const float Return = 0.5f;

    public ImpactEffect? ExplosionEffect;

    /// <summary>The hiss of the fuse, played until the bang.</summary>
    public AudioClipBundle? Sound_Fuse;

    /// <summary>The sparks on the fuse, shown while it burns.</summary>
    public SceneObject? Sparks;

    /// <summary>How far the view turns on its way to the explosion, in degrees.</summary>
    public float CameraPivotAngle;

    /// <summary>Shown after the explosion. It stands beside the object, not in it.</summary>
    public SceneObject? RubbleGO;

    private AudioManager.PlayInstance _fuse;

    public virtual bool IsInProgress { get; private set; }

    public bool IsPlayingAnimation(string name) => name == Burning && _fuse.IsValid;

    public void PlayAnimation(string name) => Burn(name == Burning);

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
        Burn(true);
        IsInProgress = true;
        // A player who has moved the view away from here is looking at something else.
        var isLookingElsewhere = Play?.Camera is { IsFollowResting: true } view && view.GetInScreenAmount(Position) < 0;
        if (CameraManager.Instance.IsAlive() && !isLookingElsewhere)
            CameraManager.Instance.AddModifier(focus);
        try
        {
            yield return Wait.Seconds(Fuse);
            Burn(false);
            ExplosionEffect?.InvokeAt(Position, 1);
            ShowState();
            yield return Wait.Seconds(focus.Duration - Fuse - Return);
            IsInProgress = false;
            yield return Wait.Seconds(Return);
        }
        finally
        {
            Burn(false);
            IsInProgress = false;
            if (CameraManager.Instance.IsAlive())
                CameraManager.Instance.RemoveModifier(focus);
        }
        yield return Wait.Frame;
    }

    /// <summary>Lets the fuse hiss and throw sparks, or puts it out. A fuse that burns already goes on.</summary>
    private void Burn(bool enable)
    {
        if (!enable)
            _fuse.Stop();
        else if (!_fuse.IsValid)
            _fuse = Sound_Fuse.Begin().RequireInstance().SetPosition(Position).SetLooping(true).Play();
        if (Sparks.IsAlive())
            Sparks.Active = enable;
    }
}
