using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>Fires fast bullets with a trail. They do no damage themselves; the shooter is told of the hits and does it.</summary>
public sealed class SE_Bullets : ShotEffect<SE_Bullets.BulletInstance>
{
    private const float NotStepped = -1;

    /// <summary>How far bullets fly beyond the point they are aimed at, in metres.</summary>
    private const float Overshoot = 0.5f;

    /// <summary>The share of its volume that a shot out of view keeps.</summary>
    private const float FarVolume = 0.4f;

    private static readonly Color TrailColor = new(0.5f, 0.5f, 0.5f);

    public float BulletSpeed = 100;

    /// <summary>True to fire straight at the target, wherever the muzzle points.</summary>
    public bool OverwriteDirection;

    public BulletsMesh.UVModes UVMode;
    public Sprite? BulletSprite;
    public SplatData ScuffDecal = new();

    // Bullets that have ended, kept to be fired again.
    private readonly Stack<BulletInstance> _spent = [];

    private float _oldTime = NotStepped;

    public sealed class BulletInstance : Instance
    {
        public BulletsMesh.InstanceReference Reference;
    }

    public override Instance BeginEffect(MuzzlePose source, Vector3 target, IShootHitIntercept? intercept)
    {
        PlayShootEffect(source);
        source = Aim(source, target, OverwriteDirection);
        var length = Vector3.Distance(source.Position, target) + Overshoot;
        var bullet = _spent.Count > 0 ? _spent.Pop() : new BulletInstance();
        bullet.HitIntercept = intercept;
        bullet.DamageMask = GenericTarget.TargetTypes.All;
        bullet.Reference = default;
        bullet.InitialiseTiming(Clock.Time, length / BulletSpeed);
        bullet.InitialiseSource(source);
        bullet.InitialiseTarget(source.Position + source.Forward * length);
        Instances.Add(bullet);
        AddTrail(bullet);

        var visibility = new Frustum4(CameraManager.FindMainCamera()).GetVisibility(source.Position);
        Sound_Begin.Begin().SetPosition(source.Position)
            .MultiplyVolume(FarVolume + (1 - FarVolume) * Scalar.Clamp01(2 * visibility)).Play();

        Enabled = true;
        if (_oldTime == NotStepped)
            _oldTime = Clock.Time;
        return bullet;
    }

    public override void NotifyBulletHit(Instance instance, int index, float time, ShootHit hit)
    {
        base.NotifyBulletHit(instance, index, time, hit);
        var trail = ((BulletInstance)instance).Reference;
        if (BulletsMesh.GetInstanceIndex(trail) is not (var at and >= 0) || World?.Effects?.BulletsMesh is not { } trails)
            return;
        trail.Batch!.Instances[at] = trail.Batch.Instances[at] with { EndTime = time };
        trails.MarkDirty(trail);
    }

    protected override void Release(BulletInstance bullet) => World?.Effects?.BulletsMesh?.RemoveInstance(bullet.Reference);

    protected override void OnFrame()
    {
        var now = Clock.Time;
        for (var i = Instances.Count - 1; i >= 0; i--)
        {
            // A listener of a hit may remove other shots.
            if (i >= Instances.Count)
                continue;
            var bullet = Instances[i];
            var from = GetInstancePosition(bullet, _oldTime);
            var stretch = GetInstancePosition(bullet, now) - from;
            var length = stretch.Length();
            var hit = length > 0 ? RaycastInstance(bullet, i, new Ray(from, stretch), length, 0) : ShootHit.None;
            if (hit.IsValid)
                NotifyBulletHit(bullet, i, GetHitTime(hit.Distance, length, _oldTime), hit);
            else if (bullet.IsComplete)
                EmitSplat(bullet, now, bullet.InitialTarget, ScuffDecal);
            else
                continue;
            if (Instances.Remove(bullet))
                _spent.Push(bullet);
        }
        _oldTime = now;
        if (Instances.Count > 0)
            return;
        _oldTime = NotStepped;
        Enabled = false;
    }

    private void AddTrail(BulletInstance bullet)
    {
        if (World?.Effects?.BulletsMesh is not { } trails || !BulletSprite.IsAlive())
            return;
        var way = bullet.InitialTarget - bullet.InitialSource;
        bullet.Reference = trails.AddInstance(new BulletsMesh.Instance
        {
            Sprite = BulletSprite,
            Layer = SceneObject.Layer,
            UVMode = UVMode,
            Color = TrailColor,
            Position = bullet.InitialSource,
            Delta = UVMode == BulletsMesh.UVModes.TileH ? way : way.Unit() * BulletSpeed,
            BeginTime = bullet.BeginTime,
            EndTime = bullet.EndTime,
        });
    }
}
