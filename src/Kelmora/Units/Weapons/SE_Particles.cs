/*
 * Fires streams whose front travels from the muzzle to MaxDistance, and keeps showing separate
 * from hitting. In each frame OnFrame emits particles over the way covered since _oldTime, which
 * all streams share, while Strike casts rays in fixed beats counted by each stream's own Struck
 * time. A hit does not stop a stream; it is removed when its time is up. Initialise must run
 * first, as it swaps the particle template for the shared instance.
 */
using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>Fires a stream of particles, which goes on through the targets that it hits.</summary>
public sealed class SE_Particles : ShotEffect<SE_Particles.ShootInstance>
{
    // A target in the stream is hit once in this time, in seconds, whatever the frame rate.
    private const float Beat = 0.05f;
    /// <summary>
    /// Tolerance for rounding: a beat is due after 0.049 seconds, so a frame that ends a hair early
    /// does not put it off.
    /// </summary>
    private const float SameBeat = 0.001f;

    public float BulletSpeed = 100;
    public bool OverwriteDirection;

    /// <summary>True when the stream begins at the muzzle in every frame.</summary>
    public bool EmitFromStart;

    public float MaxDistance = 10;
    public float Spread = 0.1f;

    /// <summary>The template of the particles; after <see cref="Initialise"/> the instance that all streams share.</summary>
    public ParticleSystem? ParticleSystem;

    private float _oldTime;

    public override float Range => MaxDistance;

    public sealed class ShootInstance : Instance
    {
        /// <summary>The time up to which hits have been dealt.</summary>
        public double Struck;
    }

    public override void Initialise(World world)
    {
        base.Initialise(world);
        if (world.Effects is not { } effects || !ParticleSystem.IsAlive())
            return;
        ParticleSystem = effects.RequireSingleton(ParticleSystem);
        ParticleSystem.IsEmitting = false;
    }

    public override Instance BeginEffect(MuzzlePose source, Vector3 target, IShootHitIntercept? intercept)
    {
        PlayShootEffect(source);
        source = Aim(source, target, OverwriteDirection);
        var stream = new ShootInstance { HitIntercept = intercept };
        // With the default values a stream lives 10 / 100 = 0.1 seconds, which is two beats.
        stream.InitialiseTiming(Clock.Time, MaxDistance / BulletSpeed);
        stream.Struck = Clock.Now;
        stream.InitialiseSource(source);
        // The end lies at full range along the aim, not at the given target, so the stream goes on
        // past it.
        stream.InitialiseTarget(source.Position + source.Forward * MaxDistance);
        Instances.Add(stream);
        Sound_Begin.Begin().SetPosition(source.Position).Play();
        return stream;
    }

    /// <summary>
    /// Keeps the first frame from emitting particles for the time in which the effect was off.
    /// </summary>
    protected override void OnEnable() => _oldTime = Clock.Time;

    protected override void OnFrame()
    {
        for (var i = 0; i < Instances.Count;)
        {
            var stream = Instances[i];
            var from = GetInstancePosition(stream, _oldTime);
            var to = GetInstancePosition(stream, Clock.Time);
            var length = Vector3.Distance(from, to);
            if (length > 0 && ParticleSystem.IsAlive())
                Emit(ParticleSystem, stream, EmitFromStart ? stream.InitialSource : from, to, length);
            // A long frame deals several beats, each with its own ray over its own stretch.
            while (Clock.Now - stream.Struck >= Beat - SameBeat && stream.Struck < stream.EndTime)
                Strike(stream, i, stream.Struck + Beat);
            // Covers what is left of the way since the last beat before the stream is removed.
            if (stream.IsComplete)
                Strike(stream, i, stream.EndTime);
            if (stream.IsComplete)
                Instances.Remove(stream);
            // After a removal the next stream has moved to this index, so the index must stay.
            if (i < Instances.Count && ReferenceEquals(Instances[i], stream))
                i++;
        }
        _oldTime = Clock.Time;
    }

    private void Strike(ShootInstance stream, int index, double until)
    {
        var since = (float)stream.Struck;
        var from = GetInstancePosition(stream, since);
        var to = GetInstancePosition(stream, (float)until);
        // Set before the early return below; otherwise a stretch without length would keep the
        // loop in OnFrame running forever.
        stream.Struck = until;
        if (Vector3.Distance(from, to) is not (> 0 and var length))
            return;
        var hit = RaycastInstance(stream, index, new Ray(from, to - from), length, 0);
        if (hit.IsValid)
            NotifyBulletHit(stream, index, GetHitTime(hit.Distance, length, since), hit);
    }

    private void Emit(ParticleSystem particles, ShootInstance stream, Vector3 from, Vector3 to, float length)
    {
        var age = Clock.Time - stream.BeginTime;
        var span = to - from;
        var spanLength = span.Length();
        var blend = Chance.Float();
        // The random fraction is added before rounding down, so that small amounts are right on
        // average: 2.3 gives 3 particles in about 30 percent of frames, otherwise 2.
        var count = (int)(Chance.Float()
            + (Clock.Time - _oldTime) * spanLength * particles.RateOverTime.Evaluate(age, blend)
            + length * particles.RateOverDistance.Evaluate(age, blend));
        // The far end is shifted sideways in proportion to the span, up to 0.4 metres for 4 metres
        // at a spread of 0.1 and a unit disc. The direction below ignores the shift, so particles
        // fly parallel.
        var aside = Chance.InDisc() * spanLength * Spread;
        var end = to + new Vector3(aside.X, 0, aside.Y);
        var direction = span.Unit();
        for (var i = 0; i < count; i++)
        {
            var position = Vector3.Lerp(from, end, Scalar.Clamp01((blend + i) / count));
            // Drops the first decimal digit to get another fraction without a new random number:
            // 0.37 becomes 0.7.
            blend = blend * 10 % 1;
            particles.Emit(position, direction * particles.StartSpeed.Evaluate(age, blend));
        }
    }
}
