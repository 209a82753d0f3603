using Kelmora.Engine.Animation;

namespace Kelmora.Bases;

/// <summary>Plays the clips of a turret's model. A shot is fired at the moment that a clip marks.</summary>
public sealed class TurretAnimHelper : Component, IAnimationEvents
{
    /// <summary>The name of the event in a clip at which a shot is fired. Its value is the index of the pivot.</summary>
    public const string ShootEvent = "Shoot";

    public ETurret? Turret;

    /// <summary>The places where the shots leave the barrels.</summary>
    public Transform[] ShootPivots = [];

    /// <summary>The clip that is played for each shot.</summary>
    public AnimationClip? ShootClip;

    /// <summary>The clip that runs while the turret has a target.</summary>
    public AnimationClip? ShootLoopClip;

    private ClipPlayer? _shoot;
    private ClipPlayer? _loop;
    private ClipPlayer? _override;

    public bool IsPlayable => ShootClip is not null || ShootLoopClip is not null;

    /// <summary>Creates the players of the clips. False when there is no clip.</summary>
    public bool Require()
    {
        _shoot ??= MakePlayer(ShootClip);
        _loop ??= MakePlayer(ShootLoopClip);
        return IsPlayable;
    }

    /// <summary>Plays the clip that fires the shot. False when there is no clip.</summary>
    public bool TriggerShoot()
    {
        if (!Require())
            return false;
        _shoot?.Restart();
        return true;
    }

    public void SetTrackingState(bool isTracking)
    {
        // A finished clip is paused, to save time.
        if (_shoot is { IsPlaying: true, IsComplete: true })
            _shoot.Pause();
        if (ShootLoopClip is null || !Require() || _loop is null)
            return;
        if (isTracking && (!_loop.IsPlaying || _loop.IsComplete))
            _loop.Restart();
        else if (!isTracking && _loop.IsPlaying && _loop.IsComplete)
            _loop.Pause();
    }

    /// <summary>Plays a clip on top of the others; null to remove it.</summary>
    public void PlayOverrideClip(AnimationClip? clip)
    {
        if (clip is null && _override is null)
            return;
        _override?.Destroy();
        _override = clip is null ? null : MakePlayer(clip);
        _override?.Restart();
    }

    public Transform? GetShootPivot(int pivot) =>
        pivot >= 0 && pivot < ShootPivots.Length ? ShootPivots[pivot] : Turret?.GetAimPivot();

    public void Shoot(int pivot)
    {
        if (GetShootPivot(pivot) is { SceneObject.IsLive: true } from)
            Turret?.BeginShoot(from);
    }

    void IAnimationEvents.OnAnimationEvent(string name, int value)
    {
        if (name == ShootEvent)
            Shoot(value);
    }

    protected override void OnCreate() => Turret ??= GetAbove<ETurret>();

    private ClipPlayer? MakePlayer(AnimationClip? clip) =>
        clip is null ? null : (ClipPlayer)SceneObject.Add(new ClipPlayer { Clip = clip });
}
