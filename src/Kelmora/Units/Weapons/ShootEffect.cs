using Kelmora.Bases;
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>
/// Turns a request to fire into something seen, heard and hit: it keeps the shots on their way, and tells the shooter
/// what they hit. One live instance serves the whole world.
/// </summary>
public abstract partial class ShootEffect : Component
{
    private const float SplatSeconds = 5;
    private const float EntityRadius = 0.5f;

    public AudioClipBundle? Sound_Begin;
    public AudioClipBundle? Sound_End;

    /// <summary>Played when a zombie or unit is hit; if null, <see cref="Sound_End"/> is played.</summary>
    public AudioClipBundle? Sound_HitZombie;

    /// <summary>Played when a building is hit; if null, that is silent.</summary>
    public AudioClipBundle? Sound_HitStructure;

    public AudioClipBundle? Sound_Melee;
    public List<ParticleSystem> PlayOnShoot = [];
    public CameraShake.ShakeConfiguration CameraShake;

    public World? World { get; private set; }

    /// <summary>How many shots are on their way.</summary>
    public abstract int Count { get; }

    /// <summary>How far from the muzzle a shot still hits, in metres.</summary>
    public virtual float Range => float.PositiveInfinity;

    public virtual void Initialise(World world) => World = world;

    /// <summary>Fires a shot. The caller may narrow the damage mask of the returned instance.</summary>
    public abstract Instance BeginEffect(MuzzlePose source, Vector3 target, IShootHitIntercept? intercept);

    public abstract Instance GetInstance(int index);

    /// <summary>Removes a shot and everything that shows it.</summary>
    public abstract void Remove(Instance instance);

    /// <summary>The effect to fire with: for a template, its instance in the world.</summary>
    public ShootEffect RequireMutableInstance(World world) => this.GetIsPrefab() ? world.RequireInstance(this) : this;

    public virtual Vector3 GetInstanceDirection(Instance instance, float time) => (instance.InitialTarget - instance.InitialSource).Unit();

    public virtual Vector3 GetInstancePosition(Instance instance, float time)
    {
        var way = (time - instance.BeginTime) / instance.Duration;
        return Vector3.Lerp(instance.InitialSource, instance.InitialTarget, float.IsNaN(way) ? 1 : Scalar.Clamp01(way));
    }

    /// <summary>The time at which the shot passes a point beside its way.</summary>
    public virtual float GetInstanceTime(Instance instance, Vector3 point)
    {
        var way = instance.InitialTarget - instance.InitialSource;
        return instance.BeginTime + instance.Duration * Vector3.Dot(point - instance.InitialSource, way) / way.LengthSquared();
    }

    /// <summary>Plays the particles and the camera shake of a shot at the muzzle.</summary>
    public void PlayShootEffect(MuzzlePose source)
    {
        foreach (var particles in PlayOnShoot)
            if (particles.GetIsPrefab())
                World?.Effects?.SpawnParticleAt(particles, source.Position, source.Rotation, SceneObject.Layer);
            else
                particles.Play();
        if (CameraShake.IsValid && Settings.IsCameraShakeOn)
            World?.Play?.GetCameraShake()?.CreateShake(CameraShake, 0);
    }

    /// <summary>What a shot hits on a stretch of its way: the nearer of what the shooter finds and what the world has there.</summary>
    public ShootHit RaycastInstance(Instance instance, int index, Ray ray, float distance, float radius)
    {
        var result = ShootHit.None;
        if (instance.HitIntercept is { } intercept && intercept.InterceptRaycast(this, index, ray, out var own)
            && own.IsValid && own.Distance < distance)
        {
            result = own;
            distance = own.Distance;
        }
        if (World is not null && World.Dmgcast(ray, out var hit, distance, instance.DamageMask, radius))
            result = new ShootHit(hit.Target, hit.Position, hit.Distance, 1);
        return result;
    }

    /// <summary>Tests a shot against a target that the shooter has chosen.</summary>
    public bool RaycastTarget(GenericTarget target, int index, Ray ray, out ShootHit hit)
    {
        hit = ShootHit.None;
        var distance = (target.Component as IEntityRaycastable)?.HitTest(ray, float.MaxValue) ?? -1;
        if (distance < 0 && target.Component is MonoEntity entity)
            distance = MonoEntityExt.HitTest(entity, ray, EntityRadius, float.MaxValue);
        if (distance < 0)
            return false;
        hit = new ShootHit(GenericTarget.FromComponent(target.Component), ray.At(distance), distance, 1);
        return true;
    }

    /// <summary>Tells the shooter of a hit and plays its sound.</summary>
    public virtual void NotifyBulletHit(Instance instance, int index, float time, ShootHit hit)
    {
        instance.HitIntercept?.InterceptHit(this, index, hit);
        var sound = hit.Target.Component switch
        {
            ZSystem or EUnit when Sound_HitZombie.IsAlive() => Sound_HitZombie,
            EBuilding => Sound_HitStructure,
            _ => Sound_End,
        };
        if (sound.IsAlive())
            sound.Begin().SetPosition(GetInstancePosition(instance, time)).Play();
    }

    public virtual void IssueDamage(GenericTarget target, in DamageEvent damage, GenericTarget.TargetTypes mask) =>
        World?.IssueDamage(target, damage);

    /// <summary>Marks the ground where a shot ended.</summary>
    protected void EmitSplat(Instance instance, float time, Vector3 point, SplatData splat)
    {
        if (World?.TerrainSystem is { IsLoaded: true } terrain)
            point.Y = MathF.Max(point.Y, terrain.GetHeightAt(point));
        if (splat.Sprite.IsAlive() && World?.Effects?.SplatsMesh is { } splats)
        {
            var way = point - instance.InitialSource;
            var mark = new SplatsMesh.Instance { Sprite = splat.Sprite, Position = point, EndTime = time + SplatSeconds };
            mark.InitialiseFacing(MathF.Atan2(way.X, way.Z) + Chance.Range(-MathF.PI, MathF.PI) * splat.OrientationRandom, splat.Scale);
            splats.AddInstance(mark);
        }
        World?.Effects?.SpawnParticleAt(splat.Particles, point);
    }
}
