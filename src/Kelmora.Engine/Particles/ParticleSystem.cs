namespace Kelmora.Engine.Particles;

/// <summary>
/// Small flat shapes that fly, fall and fade, simulated in the world and drawn as one mesh. It emits nothing until it is
/// played or told to emit by hand.
/// <code>
/// var puff = new SceneObject("Puff").Add&lt;ParticleSystem&gt;();
/// (puff.LifeTime, puff.StartSize, puff.StartSpeed, puff.Cone) = (0.7f, (0.3f, 0.6f), 0.6f, 40);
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

    /// <summary>Seconds over which one run emits.</summary>
    public float Duration = 1;
    public bool IsLooping;
    public bool PlayOnEnable;
    public int MostParticles = 1000;

    /// <summary>Particles each second, and for each unit that the system is moved; over the seconds of a run.</summary>
    public Spread RateOverTime;
    public Spread RateOverDistance;
    public List<ParticleBurst> Bursts = [];
    public List<SubEmitter> SubEmitters = [];

    public Spread LifeTime = 1;
    public Spread StartSpeed;
    public Spread StartSize = 1;

    /// <summary>Degrees.</summary>
    public Spread StartTurn;

    /// <summary>Degrees a second.</summary>
    public Spread Spin;

    public Color StartColor = Color.White;

    /// <summary>Every particle takes a colour between the two.</summary>
    public Color? OtherColor;

    /// <summary>Where particles fly at first, in the system's own space, and how many degrees they stray from it.</summary>
    public Vector3 Direction = Vector3.UnitY;
    public float Cone;

    /// <summary>They fly away from the middle of the shape instead.</summary>
    public bool IsOutward;

    /// <summary>Units a second, each second, downwards.</summary>
    public float Gravity;

    /// <summary>Which share of its speed a particle loses in a second, about.</summary>
    public float Drag;

    /// <summary>Carries all of them, as the wind does.</summary>
    public Vector3 Drift;

    /// <summary>Factors over a life from 0 to 1.</summary>
    public Curve? SizeOverLife;

    /// <summary>Factors in even steps over a life.</summary>
    public Color[] ColorOverLife = [];

    [Authored] public bool IsEmitting { get; set; } = true;

    [Authored] public EmissionShape Shape { get; set; }

    /// <summary>Still emits, or something of it still lives.</summary>
    public bool IsPlaying => _runs.Count > 0 || _count > 0;

    /// <summary>How many particles live.</summary>
    public int Count => _count;

    /// <summary>Begins a run here and now; particles and runs of earlier calls go on where they are.</summary>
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

    /// <summary>Emits no more; what lives goes on.</summary>
    public void Stop() => _runs.Clear();

    /// <summary>Takes away all that lives.</summary>
    public void Clear()
    {
        Stop();
        _count = 0;
    }

    /// <summary>Emits one particle at a place in the world, whether or not the system emits by itself.</summary>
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

    /// <summary>Emits some where the system stands, as a run of it would.</summary>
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

    /// <summary>Lets some seconds pass.</summary>
    public void Step(float seconds)
    {
        Move(seconds);
        for (var i = _runs.Count - 1; i >= 0; i--)
            if (!Advance(i, seconds))
                _runs.RemoveAt(i);
        _lastPlace = Transform.LocalToWorld;
    }

    /// <summary>Emits what a run has due; false when it has come to its end.</summary>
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
            (run.Age, run.BurstsDone) = (run.Age % MathF.Max(Duration, 1e-3f), 0);
        _runs[index] = run;
        return goesOn;
    }

    /// <param name="way">How far between the last frame's place and this one's.</param>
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
