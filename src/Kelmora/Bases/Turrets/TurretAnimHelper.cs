using Kelmora.Engine.Animation;

namespace Kelmora.Bases;

/// <summary>Plays the clips of a turret's model. The shots leave in the moments that its clips mark.</summary>
public sealed class TurretAnimHelper : Component, IAnimationEvents
{
    /// <summary>The mark at which a shot leaves; its value is the number of the pivot.</summary>
    public const string ShootEvent = "Shoot";

    public ETurret? Turret;

    /// <summary>Where the shots leave.</summary>
    public Transform[] ShootPivots = [];

    /// <summary>Played anew for every shot.</summary>
    public AnimationClip? ShootClip;

    /// <summary>Played for as long as the turret has a target.</summary>
    public AnimationClip? ShootLoopClip;

    private ClipPlayer? _shoot;
    private ClipPlayer? _loop;
    private ClipPlayer? _override;

    public bool IsPlayable => ShootClip is not null || ShootLoopClip is not null;

    /// <summary>False without any clip.</summary>
    public bool Require()
    {
        _shoot ??= MakePlayer(ShootClip);
        _loop ??= MakePlayer(ShootLoopClip);
        return IsPlayable;
    }

    /// <summary>Takes over the shot, unless there is no clip at all.</summary>
    public bool TriggerShoot()
    {
        if (!Require())
            return false;
        _shoot?.Restart();
        return true;
    }

    public void SetTrackingState(bool isTracking)
    {
        // Parts at rest need no more posing.
        if (_shoot is { IsPlaying: true, IsComplete: true })
            _shoot.Pause();
        if (ShootLoopClip is null || !Require() || _loop is null)
            return;
        if (isTracking && (!_loop.IsPlaying || _loop.IsComplete))
            _loop.Restart();
        else if (!isTracking && _loop.IsPlaying && _loop.IsComplete)
            _loop.Pause();
    }

    /// <summary>Lays a clip over the others, or takes it away.</summary>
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
