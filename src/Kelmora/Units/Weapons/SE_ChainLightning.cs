/*
 * Runs bolts of lightning that strike up to four targets in turn, one every 0.15 seconds.
 * BeginEffect only stores a chain; OnAfterFrame works out from the clock how many hops are due and
 * calls Hop for each. The first Hop picks a target through FindAim or FindTarget; each later one
 * damages the current target and then searches for another beyond it. A chain whose hop finds no
 * target is removed, otherwise Show moves its sparks and draws the bolt between its two ends.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Particles;
using Kelmora.Input;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>A bolt that jumps from one target to the next.</summary>
public sealed class SE_ChainLightning : ShotEffect<SE_ChainLightning.ChainInstance>
{
    public const float HopInterval = 0.15f;
    public const int MaxHops = 4;
    public const int DefaultDamage = 2;

    /// <summary>
    /// Both search ranges are shorter than HopLength, so the centre of the next search lies out of
    /// reach of the place just struck, apart from the small spread. A range above HopLength would
    /// let the bolt pick the same target again.
    /// </summary>
    private const float EntityRange = 3;
    private const float ZombieRange = 3.5f;

    /// <summary>How far beyond the last target the next one is searched, in metres.</summary>
    private const float HopLength = 3.75f;

    private const float HopSpread = 0.2f;

    /// <summary>The greatest height above the last target's feet at which the next one is searched, in metres.</summary>
    private const float SearchHeight = 1;

    /// <summary>A zombie this near to the aim, in metres, is hit, asleep or not.</summary>
    private const float AimRange = 1.5f;

    /// <summary>How far beyond the aim a hit still counts, in metres: the target may lean away a little.</summary>
    private const float Overshoot = 0.5f;

    private const float StripInterval = 0.6f;
    private const float ParticlesBelow = 0.4f;
    private const float BoltWidth = 0.5f;

    public Mesh? QuadMesh;
    public Material? LightningMaterial;

    /// <summary>Shown at both ends of the bolt.</summary>
    public ParticleSystem? ElectricParticles;

    /// <summary>Shown along every new bolt.</summary>
    public ParticleSystem? ElectricStripParticles;

    private ParticleSystem? _stripParticles;

    public sealed class ChainInstance : Instance
    {
        /// <summary>
        /// Is -1 until a first target has been looked for, 0 to 3 while a bolt stands on a target,
        /// and 4 when all hops are used up.
        /// </summary>
        public int Hop = -1;
        public GenericTarget Source;
        public GenericTarget Target;
        /// <summary>
        /// The two positions keep the last known places, so the bolt still has both ends when a
        /// target dies or has no position.
        /// </summary>
        public Vector3 SourcePosition;
        public Vector3 TargetPosition;
        public ParticleSystem? SourceParticles;
        public ParticleSystem? TargetParticles;
    }

    public override Instance BeginEffect(MuzzlePose source, Vector3 target, IShootHitIntercept? intercept)
    {
        var chain = new ChainInstance { HitIntercept = intercept, SourcePosition = source.Position, TargetPosition = target };
        chain.InitialiseSource(source);
        chain.InitialiseTarget(target);
        chain.InitialiseTiming(Clock.Time, HopInterval * MaxHops);
        Instances.Add(chain);
        return chain;
    }

    public override void NotifyBulletHit(Instance instance, int index, float time, ShootHit hit)
    {
        base.NotifyBulletHit(instance, index, time, hit);
        // Damage is dealt here only when no intercept came with the shot.
        if (instance.HitIntercept is null)
            IssueDamage(hit.Target, new DamageEvent(DefaultDamage, hit.Position, default, default), GenericTarget.TargetTypes.All);
    }

    /// <summary>Called when the bolt has reached its target. Shows sparks along the way.</summary>
    public void NotifyHop(ChainInstance chain)
    {
        if (!ElectricStripParticles.IsAlive() || !chain.Target.IsValid || World?.Effects is not { } effects)
            return;
        if (!_stripParticles.IsAlive())
        {
            _stripParticles = effects.RequireSingleton(ElectricStripParticles);
            // Emission is off because all chains share this one system; it shows just the
            // particles that are emitted by hand below.
            _stripParticles.IsEmitting = false;
        }
        var way = chain.TargetPosition - chain.SourcePosition;
        var (length, direction) = (way.Length(), way.Unit());
        // A way of 1.5 metres gets sparks at 0, 0.6 and 1.2; a way of length 0 gets none.
        for (var at = 0f; at < length; at += StripInterval)
            _stripParticles.Emit(chain.SourcePosition + direction * at, default);
    }

    /// <summary>Called when the bolt leaves its target, which is damaged now.</summary>
    public void NotifyHopEnd(ChainInstance chain, int index)
    {
        if (chain.Target.IsValid)
            NotifyBulletHit(chain, index, Clock.Time, new ShootHit(chain.Target, chain.TargetPosition, 0, 1));
    }

    protected override void Release(ChainInstance chain)
    {
        Return(ref chain.SourceParticles);
        Return(ref chain.TargetParticles);
    }

    protected override void OnAfterFrame()
    {
        if (Instances.Count == 0)
            return;
        var eye = CameraManager.FindMainCamera()?.Transform.Position ?? default;
        for (var i = 0; i < Instances.Count;)
        {
            var chain = Instances[i];
            // At 0.32 seconds this is 2, as 0.32 / 0.15 is 2.13, so a chain still at hop 0 catches
            // up with two hops in this frame.
            var step = (int)MathF.Floor((Clock.Time - chain.BeginTime) / HopInterval);
            // A long frame holds several hops.
            while (chain.Hop < Math.Min(step, MaxHops) && (chain.Hop < 0 || chain.Target.IsValid))
                Hop(chain, i, chain.Hop + 1);
            if (chain.Target.IsValid || chain.Hop < 0)
            {
                Show(chain, eye);
                // The index is looked up again because the hit callbacks may change the list. If
                // the chain itself is gone, IndexOf gives -1 and the walk starts again at 0;
                // chains that are up to date do not hop twice.
                i = Instances.IndexOf(chain) + 1;
            }
            else
            {
                Remove(chain);
            }
        }
    }

    private void Hop(ChainInstance chain, int index, int step)
    {
        var search = chain.TargetPosition;
        if (chain.Hop >= 0)
        {
            // A beast is struck at its chest, but the sleepers around it stand at its feet.
            if (chain.Target.Component is MonoEntity struck)
                search.Y = MathF.Min(search.Y, struck.Position.Y + SearchHeight);
            // Must run before Source and Target are moved on, since it reports the current target
            // and position. The height of the struck entity is read earlier, before the damage can
            // affect it.
            NotifyHopEnd(chain, index);
            var way = chain.TargetPosition - chain.SourcePosition;
            // Only the horizontal part of the way counts, so a steep bolt does not push the search
            // into the ground or the air. A way of (3, 2, 4) shifts the search by (2.25, 0, 3),
            // plus the random spread.
            search += new Vector3(way.X, 0, way.Z).Unit() * HopLength + Chance.InSphere() * HopSpread;
            chain.Source = chain.Target;
            chain.SourcePosition = chain.TargetPosition;
        }
        // The aim matters for the first hop only; when it yields nothing, the nearest target
        // around the aimed place is taken. Step 4 merely damages the fourth target and searches no
        // more, which ends the chain.
        if (chain.Hop >= 0 || !FindAim(chain, index))
            chain.Target = step < MaxHops ? FindTarget(search) : GenericTarget.None;
        // The target's own position replaces the point that the ray hit; that point stays only if
        // the target gives none.
        chain.TargetPosition = chain.Target.TryGetWorldPosition() ?? chain.TargetPosition;
        chain.Hop = Math.Min(step, MaxHops);
        NotifyHop(chain);
    }

    /// <summary>Takes what the shooter aims at as the first target, as with any other shot. False when nothing is there.</summary>
    private bool FindAim(ChainInstance chain, int index)
    {
        if (chain.HitIntercept is not { } intercept)
            return false;
        var way = chain.InitialTarget - chain.InitialSource;
        // With the aim 6 metres away, a hit at 6.4 counts, but one at 6.6 is ignored and the
        // zombie nearest to the aim is tried instead.
        if (intercept.InterceptRaycast(this, index, new Ray(chain.InitialSource, way), out var hit)
            && hit is { IsValid: true, Target.IsValid: true } && hit.Distance <= way.Length() + Overshoot)
        {
            chain.Target = hit.Target;
            chain.TargetPosition = hit.Position;
            return true;
        }
        if (World is not { ZombieSystem: { } zombies, ZombieMapSystem: { } map })
            return false;
        chain.Target = GenericTarget.FromZombieId(zombies, map.GetNearestZombieId(chain.InitialTarget, new ZMapSystem.NearestFilter
        {
            Range = AimRange, SourceRange = float.MaxValue, IncludeIdle = true, IncludeNonAggro = true,
        }));
        return chain.Target.IsValid;
    }

    private GenericTarget FindTarget(Vector3 near)
    {
        // Entities go first whatever the distances: one at 2.9 metres is taken even if a zombie
        // stands at 0.5.
        if (World?.Targetables?.GetNearestDamageable(near, EntityRange) is Component entity)
            return entity;
        return World?.ZombieMapSystem is { } map && World.ZombieSystem is { } zombies
            ? GenericTarget.FromZombieId(zombies, map.GetNearestZombieId(near, ZombieRange))
            : GenericTarget.None;
    }

    private void Show(ChainInstance chain, Vector3 eye)
    {
        if (chain.Source.IsAlive)
            chain.SourcePosition = chain.Source.TryGetWorldPosition() ?? chain.SourcePosition;
        if (chain.Target.IsAlive)
            chain.TargetPosition = chain.Target.TryGetWorldPosition() ?? chain.TargetPosition;
        if (chain.Source.IsValid)
            Place(ref chain.SourceParticles, chain.SourcePosition);
        if (chain.Target.IsValid)
            Place(ref chain.TargetParticles, chain.TargetPosition);

        var way = chain.TargetPosition - chain.SourcePosition;
        var middle = (chain.TargetPosition + chain.SourcePosition) / 2;
        // Perpendicular to both the bolt and the line of sight, so the flat quad turns about the
        // bolt to face the camera.
        var up = Vector3.Cross(middle - eye, way);
        // The cross product vanishes when the bolt has no length or points straight at the eye,
        // and no rotation could be built from it.
        if (up.LengthSquared() <= 1e-6f || !QuadMesh.IsAlive() || !LightningMaterial.IsAlive())
            return;
        var place = Matrix.Moved(middle) * Matrix.Rotated(Turn.Look(Vector3.Cross(way, up), up)) * Matrix.Scaled(new(way.Length(), BoltWidth, 1));
        Draw.Mesh(QuadMesh, 0, LightningMaterial, place, null, 0, Shadows.None);
    }

    private void Place(ref ParticleSystem? particles, Vector3 position)
    {
        if (!ElectricParticles.IsAlive() || World?.Effects is not { } effects)
            return;
        if (!particles.IsAlive())
        {
            particles = effects.RequireInstance(ElectricParticles);
            particles.Play();
        }
        particles.Transform.Position = position - new Vector3(0, ParticlesBelow, 0);
    }

    private void Return(ref ParticleSystem? particles)
    {
        if (particles.IsAlive() && ElectricParticles.IsAlive())
            World?.Effects?.ReturnInstance(ElectricParticles, particles);
        // Cleared so that a second release cannot give the same instance back twice.
        particles = null;
    }
}
