using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;

namespace Kelmora.Units;

/// <summary>
/// Fires a beam that stands for a while and hits many times a second. It does no damage itself; the shooter is told of the hits and does
/// it.
/// </summary>
public sealed class SE_Ray : ShotEffect<SE_Ray.BulletInstance>
{
    private const float Overshoot = 0.5f;
    private const float ReachWaver = 2;
    private const float WaverSpeed = 5;

    /// <summary>Seconds in which the beam grows, and thins out at the end.</summary>
    private const float GrowTime = 0.2f;

    private const double TicksPerSecond = 20;
    private const float BeamRadius = 1;

    /// <summary>How far before the beam's end its sparks appear, in metres.</summary>
    private const float EndPointInset = 0.5f;

    private const float SwingFactor = 5;

    /// <summary>How much volume the hum loses in a second. If it stopped at once, a click would be heard.</summary>
    private const float HumFadeRate = 8;

    public bool OverwriteDirection;

    /// <summary>A beam of length and width 1 along z.</summary>
    public SceneObject? RayVisuals;

    public ParticleSystem? ShootParticles;
    public ParticleSystem? EndPointParticles;
    public AudioClipBundle? SustainSound;

    /// <summary>Shown once for every target that a beam hits.</summary>
    public ImpactEffect? HitEffect;

    public float RayDelay = 0.2f;
    public float Duration = 1;

    /// <summary>How far the beam reaches, in metres, however near its target is.</summary>
    public float Reach = 29;

    public float ShakeIntensity = 0.05f;
    public SplatData ScuffDecal = new();

    private CameraShake.ShakeReference _shake;
    private AudioManager.PlayInstance _sustainSound;
    private double _oldTime;

    public override float Range => Reach - ReachWaver;

    public sealed class BulletInstance : Instance
    {
        public SceneObject? Visuals;
        public ParticleSystem? EndPointParticles;
        public readonly List<GenericTarget> Hits = [];
    }

    /// <summary>How often one beam hits a target that stays in it.</summary>
    public float HitsPerShot => MathF.Max(Duration - RayDelay, 0) * (float)TicksPerSecond;

    public override Instance BeginEffect(MuzzlePose source, Vector3 target, IShootHitIntercept? intercept)
    {
        PlayShootEffect(source);
        source = Aim(source, target, OverwriteDirection);
        var beam = new BulletInstance { HitIntercept = intercept };
        beam.InitialiseTiming(Clock.Time, Duration);
        beam.InitialiseSource(source);
        beam.InitialiseTarget(source.Position + source.Forward * (Vector3.Distance(source.Position, target) + Overshoot));
        if (RayVisuals.IsAlive())
        {
            beam.Visuals = Template.Instantiate(RayVisuals, SceneObject, active: false);
            beam.Visuals.Transform.Position = source.Position;
        }
        Instances.Add(beam);
        Sound_Begin.Begin().SetPosition(source.Position).Play();
        World?.Effects?.SpawnParticleAt(ShootParticles, source.Position, source.Rotation);
        return beam;
    }

    public override Vector3 GetInstancePosition(Instance instance, float time)
    {
        var reach = (Reach + ReachWaver * MathF.Sin(WaverSpeed * time))
            * Scalar.Clamp01((time - instance.BeginTime - RayDelay) / GrowTime);
        return instance.InitialSource + instance.InitialFacing.Rotate(Vector3.UnitZ) * reach;
    }

    public void RemoveInstanceAt(int index)
    {
        var beam = Instances[index];
        Instances.RemoveAt(index);
        Release(beam);
    }

    protected override void Release(BulletInstance beam)
    {
        beam.Visuals?.Destroy();
        if (beam.EndPointParticles.IsAlive() && EndPointParticles.IsAlive())
            World?.Effects?.ReturnInstance(EndPointParticles, beam.EndPointParticles);
        beam.EndPointParticles = null;
    }

    protected override void OnCreate()
    {
        if (RayVisuals is { IsTemplate: false })
            RayVisuals.Active = false;
    }

    /// <summary>Starts to count anew, so that nothing is hit for the time in which the effect was off.</summary>
    protected override void OnEnable() => _oldTime = Clock.Now;

    protected override void OnDisable() => Sustain(0, null);

    protected override void OnFrame()
    {
        var camera = CameraManager.FindMainCamera();
        var isHeard = camera is not null && World?.Play?.GetIsViewingWorld() != false;
        var view = new Frustum4(camera);
        float strongest = 0, bestVisibility = -1;
        Vector3? nearest = null;
        var ticks = (int)(Math.Floor(TicksPerSecond * Clock.Now) - Math.Floor(TicksPerSecond * _oldTime));
        for (var i = Instances.Count - 1; i >= 0; i--)
        {
            if (i >= Instances.Count)
                continue;
            var beam = Instances[i];
            var age = Clock.Time - beam.BeginTime;
            if (age < RayDelay)
                continue;
            var end = GetInstancePosition(beam, Clock.Time);
            var way = end - beam.InitialSource;
            var visibility = 1f;
            if (isHeard)
            {
                var point = beam.InitialSource + way / 3;
                // How far the point lies within the picture, or outside it.
                var inside = view.GetVisibility(point);
                if (inside > bestVisibility)
                    (bestVisibility, nearest) = (inside, point);
                visibility = Scalar.Clamp01(inside);
                strongest = MathF.Max(strongest, Scalar.Clamp01(MathF.Min(5 * age, 2 * (Duration - age))) * visibility);
            }
            Show(beam, way, age);
            if (ticks > 0 && way != default)
                Strike(beam, i, way, ticks, visibility);
            if (!beam.IsComplete)
                continue;
            EmitSplat(beam, beam.EndTime, GetInstancePosition(beam, beam.EndTime), ScuffDecal);
            Remove(beam);
        }
        _oldTime = Clock.Now;
        Sustain(strongest * ShakeIntensity, nearest);
    }

    private void Show(BulletInstance beam, Vector3 way, float age)
    {
        var length = way.Length();
        if (beam.Visuals is { } visuals)
        {
            var width = Scalar.Clamp01((Duration - age) / GrowTime);
            visuals.Transform.Position = beam.InitialSource;
            if (way.LengthSquared() > 1e-5f)
                visuals.Transform.Rotation = Turn.Look(way);
            visuals.Transform.LocalScale = new(width, width, length);
            visuals.Active = true;
        }
        if (age < RayDelay + GrowTime || !EndPointParticles.IsAlive() || World?.Effects is not { } effects)
            return;
        if (beam.EndPointParticles is null)
        {
            beam.EndPointParticles = effects.RequireInstance(EndPointParticles);
            beam.EndPointParticles.Play();
        }
        beam.EndPointParticles.Transform.Position = beam.InitialSource + way.Unit() * MathF.Max(length - EndPointInset, 0);
    }

    private void Strike(BulletInstance beam, int index, Vector3 way, int ticks, float visibility)
    {
        var length = way.Length();
        var hit = RaycastInstance(beam, index, new Ray(beam.InitialSource, way), length, BeamRadius);
        if (!hit.IsValid)
            return;
        hit = hit with { Repeat = ticks };
        NotifyBulletHit(beam, index, GetHitTime(hit.Distance, length, (float)_oldTime), hit);
        if (beam.Hits.Contains(hit.Target))
            return;
        beam.Hits.Add(hit.Target);
        HitEffect?.InvokeAt(hit.Position, visibility);
    }

    /// <summary>Keeps up the camera shake and the hum for all beams together, or ends them at an intensity of 0.</summary>
    private void Sustain(float intensity, Vector3? place)
    {
        if (!(intensity > 0))
        {
            if (_shake.IsValid)
                _shake.Dispose();
            _sustainSound.FadeOut(HumFadeRate);
            _sustainSound = AudioManager.PlayInstance.Invalid;
            return;
        }
        if (!_shake.IsValid && Settings.IsCameraShakeOn && World?.Play?.GetCameraShake() is { } shakes)
            _shake = shakes.CreateShake(
                new(float.MaxValue, 0, default, Input.CameraShake.IntensityCurves.Full, Input.CameraShake.IntensityCurves.Full), 0);
        if (_shake.IsValid)
        {
            var shake = _shake.Get();
            shake.Config = shake.Config with { Intensity = intensity, Swing = new(0, SwingFactor * intensity, 0) };
            _shake.Set(shake);
        }
        if (_sustainSound.IsComplete && place is { } at && SustainSound.IsAlive())
            _sustainSound = SustainSound.Begin().RequireInstance().SetPosition(at).SetLooping(true).Play();
    }
}
