namespace Kelmora.Engine.Particles;

/// <summary>
/// Small shapes that fly, fall and fade, simulated in world space and drawn as one mesh. Particles appear only after a
/// call of <see cref="Play"/> or <see cref="Emit(int)"/>.
/// <code>
/// var puff = new SceneObject("Puff").Add&lt;ParticleSystem&gt;();
/// puff.LifeTime = 0.7f;
/// puff.StartSize = (0.3f, 0.6f);
/// puff.StartSpeed = 0.6f;
/// puff.Cone = 40;
/// puff.Bursts.Add(new(6));
/// </code>
/// </summary>
[FrameOrder(EngineOrders.Particles)]
public sealed partial class ParticleSystem : Component, IParticleSystem
{
    private const int MostRuns = 32;
    private const float LongestStep = 0.1f;

    private readonly List<ParticleRun> _runs = [];
    private Particle[] _particles = [];
    private int _count;
    private Matrix _lastPlace;

    /// <summary>The seconds for which a run emits particles.</summary>
    public float Duration = 1;
    public bool IsLooping;
    public bool PlayOnEnable;
    public int MostParticles = 1000;

    /// <summary>
    /// Particles per second; <see cref="RateOverDistance"/> adds particles per world unit that the system is moved. A
    /// curve in either changes the rate over the seconds of a run.
    /// </summary>
    public Spread RateOverTime;
    public Spread RateOverDistance;
    public List<ParticleBurst> Bursts = [];
    public List<SubEmitter> SubEmitters = [];

    public Spread LifeTime = 1;
    public Spread StartSpeed;
    public Spread StartSize = 1;

    /// <summary>The angle at the start, in degrees.</summary>
    public Spread StartTurn;

    /// <summary>The turn in degrees per second.</summary>
    public Spread Spin;

    public Color StartColor = Color.White;

    /// <summary>
    /// When this is set, each particle has a random colour between <see cref="StartColor"/> and this one.
    /// </summary>
    public Color? OtherColor;

    /// <summary>
    /// The direction in which particles start, in the system's own space. They can deviate from it by up to
    /// <see cref="Cone"/> degrees.
    /// </summary>
    public Vector3 Direction = Vector3.UnitY;
    public float Cone;

    /// <summary>
    /// True to start particles away from the middle of the shape, instead of along <see cref="Direction"/>.
    /// </summary>
    public bool IsOutward;

    /// <summary>The downward acceleration, in units per second squared.</summary>
    public float Gravity;

    /// <summary>The share of its speed that a particle loses per second, roughly.</summary>
    public float Drag;

    /// <summary>A velocity that is added to that of all particles, as by wind.</summary>
    public Vector3 Drift;

    /// <summary>
    /// Multiplies a particle's size over its life, from 0 at its start to 1 at its end; null for no change.
    /// </summary>
    public Curve? SizeOverLife;

    /// <summary>Colours that multiply a particle's own, at even steps over its life.</summary>
    public Color[] ColorOverLife = [];

    [Authored] public bool IsEmitting { get; set; } = true;

    [Authored] public EmissionShape Shape { get; set; }

    /// <summary>True while a run is going on or any particle is alive.</summary>
    public bool IsPlaying => _runs.Count > 0 || _count > 0;

    /// <summary>The number of living particles.</summary>
    public int Count => _count;

    /// <summary>
    /// Starts a run at the system's present place. Earlier runs go on at the place where the system was before, except
    /// for a looping one, which ends.
    /// </summary>
    public void Play()
    {
        for (var i = 0; i < _runs.Count; i++)
        {
            if (IsLooping)
            {
                _runs.Clear();
                break;
            }
            if (_runs[i].Left is null)
                _runs[i] = _runs[i] with { Left = _lastPlace };
        }
        if (_runs.Count == MostRuns)
            _runs.RemoveAt(0);
        _runs.Add(default);
        _lastPlace = Transform.LocalToWorld;
        Advance(_runs.Count - 1, 0);
    }

    /// <summary>Ends all runs. Living particles stay until their life is over.</summary>
    public void Stop() => _runs.Clear();

    /// <summary>Ends all runs and removes all particles.</summary>
    public void Clear()
    {
        Stop();
        _count = 0;
    }

    /// <summary>Emits one particle at a place in the world, whether or not the system is playing.</summary>
    public void Emit(Vector3 position, Vector3 velocity)
    {
        if (_count >= MostParticles)
            return;
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Min(Math.Max(_count * 2, 16), MostParticles));
        _particles[_count++] = new()
        {
            Position = position,
            Velocity = velocity,
            LifeTime = MathF.Max(LifeTime.Evaluate(0, Chance.Float()), 1e-3f),
            Size = StartSize.Evaluate(0, Chance.Float()),
            Turn = StartTurn.Evaluate(0, Chance.Float()),
            Spin = Spin.Evaluate(0, Chance.Float()),
            Axis = Facing == ParticleFacing.Free ? Chance.OnSphere() : default,
            Color = OtherColor is { } other ? Color.Lerp(StartColor, other, Chance.Float()) : StartColor,
        };
        TellOthers(position, atEnd: false);
    }

    /// <summary>Emits some particles at the system's place, in its shape and direction.</summary>
    public void Emit(int count)
    {
        for (; count > 0; count--)
            EmitFrom(Transform.LocalToWorld, 0);
    }

    protected override void OnEnable()
    {
        _lastPlace = Transform.LocalToWorld;
        if (PlayOnEnable)
            Play();
    }

    protected override void OnDisable() => Clear();

    protected override void OnAfterFrame()
    {
        if (!IsPlaying)
            return;
        Step(Clock.FrameTime);
        Draw();
    }

    /// <summary>Simulates some seconds.</summary>
    public void Step(float seconds)
    {
        Move(seconds);
        for (var i = _runs.Count - 1; i >= 0; i--)
            if (!Advance(i, seconds))
                _runs.RemoveAt(i);
        _lastPlace = Transform.LocalToWorld;
    }

    /// <summary>Emits the particles that are due in a run. Returns false when the run has ended.</summary>
    private bool Advance(int index, float seconds)
    {
        var run = _runs[index];
        var place = run.Left ?? Transform.LocalToWorld;
        var age = run.Age;
        run.Age += seconds;
        for (; run.BurstsDone < Bursts.Count && Bursts[run.BurstsDone].Time <= run.Age; run.BurstsDone++)
            if (IsEmitting)
                for (var left = Chance.RangeInclusive(Bursts[run.BurstsDone].Least, Bursts[run.BurstsDone].Most); left > 0; left--)
                    EmitFrom(place, age);

        if (IsEmitting && seconds > 0)
        {
            var gone = run.Left is null ? Vector3.Distance(_lastPlace.Translation, place.Translation) : 0;
            var time = MathF.Min(seconds, IsLooping ? LongestStep : MathF.Max(Duration - age, 0));
            run.Rest += RateOverTime.Evaluate(age, Chance.Float()) * time + RateOverDistance.Evaluate(age, Chance.Float()) * gone;
            var count = (int)MathF.Min(run.Rest, MostParticles);
            run.Rest -= MathF.Floor(run.Rest);
            for (var i = 0; i < count; i++)
                EmitFrom(place, age, (i + 1f) / count);
        }

        var goesOn = run.Age < Duration || IsLooping;
        if (IsLooping && run.Age >= Duration)
        {
            run.Age %= MathF.Max(Duration, 1e-3f);
            run.BurstsDone = 0;
        }
        _runs[index] = run;
        return goesOn;
    }

    /// <param name="way">
    /// The share of the way from the system's place in the last frame to the present one, at which the particle
    /// appears.
    /// </param>
    private void EmitFrom(in Matrix place, float age, float way = 1)
    {
        var local = Shape.Pick();
        var direction = IsOutward ? (local - Shape.Position).Unit() : Direction;
        if (Cone > 0)
            direction = Vector3.Lerp(direction.Unit(), Chance.InSphere(), MathF.Sin(MathF.Min(Cone, 90) * Scalar.ToRadians)).Unit();
        var velocity = place.Direction(direction).Unit() * StartSpeed.Evaluate(age, Chance.Float());
        Emit(place.Point(local) + (_lastPlace.Translation - place.Translation) * (1 - way), velocity);
    }

    private void Move(float seconds)
    {
        var slower = MathF.Exp(-Drag * seconds);
        var fall = new Vector3(0, -Gravity * seconds, 0);
        for (var i = _count - 1; i >= 0; i--)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.LifeTime)
            {
                var end = particle.Position;
                particle = _particles[--_count];
                TellOthers(end, atEnd: true);
                continue;
            }
            particle.Velocity = (particle.Velocity + fall) * slower;
            particle.Position += (particle.Velocity + Drift) * seconds;
            particle.Turn += particle.Spin * seconds;
        }
    }

    private void TellOthers(Vector3 position, bool atEnd)
    {
        foreach (var other in SubEmitters)
            if (other.AtEnd == atEnd && other.System is { } system && system.IsAlive() && !ReferenceEquals(system, this))
                for (var i = 0; i < other.Count; i++)
                    system.EmitFrom(Matrix.Moved(position), 0);
    }
}
