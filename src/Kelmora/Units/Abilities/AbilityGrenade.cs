/*
 * Throws grenades and takes each through its flight, explosion and fire. InvokeAbility adds an
 * Instance to a list and registers for the updates of the play, once for all grenades. OnUpdate
 * then moves each one on, drops those that neither fly nor burn, and ends the registration when
 * the list is empty. All stages are measured from the grenade's Timer, which starts ThrowDelay
 * after the use. With the values set here, a grenade used at 10 s leaves at 10.5, explodes at
 * about 12.5 and burns until about 17.5.
 */
using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>A grenade: it is thrown, bounces, explodes and leaves a fire.</summary>
public sealed class AbilityGrenade : Ability, IUpdatable
{
    private const float ThrowDelay = 0.5f;
    private const int Bounces = 3;
    private const float BounceSpacing = 2;
    private const float LowestLift = 0.05f;

    /// <summary>How many seconds before the end of the fire no new flames appear.</summary>
    private const float LongestFlame = 1;

    private const string ThrowAnimation = "Throw";

    public int Damage = 10;
    public float Radius = 5;

    /// <summary>Seconds in the air.</summary>
    public float Duration = 2;

    public float FireDuration = 5;
    public ParticleSystem? ParticleEffect;

    /// <summary>The model of the flying grenade.</summary>
    public SceneObject? Visuals;

    public ParticleSystem? FireEffect;

    public AudioClipBundle? Sound_Throw;
    public AudioClipBundle? Sound_Explode;

    private readonly List<Instance> _instances = [];
    private Updatables.Reference _updateBinding;

    /// <summary>
    /// The state of one grenade. It stays in the list while IsFlying is true or FireVisuals is set,
    /// so a stage that ends must clear its own mark.
    /// </summary>
    private sealed class Instance
    {
        public required World World;
        public TimedEvent Timer;
        public Vector3 Target;
        public Vector3 Position;
        public SceneObject? GrenadeVisuals;
        public ParticleSystem? FireVisuals;
        public bool IsFlying = true;
    }

    public override bool InvokeAbility(World world, Squad? source, Vector3 target)
    {
        // Without a squad to throw it, the grenade starts at its target.
        var from = (source ?? world.Squad)?.GetPosition() ?? target;
        world.Squad?.Leader?.PlayAnimation(ThrowAnimation);
        // The event lies in the future, so the age in Update is negative at first and the grenade
        // waits at its start until the delay is over.
        var grenade = new Instance { World = world, Timer = new TimedEvent(Clock.Time + ThrowDelay), Target = target, Position = from };
        if (Visuals.IsAlive())
        {
            grenade.GrenadeVisuals = Template.Instantiate(Visuals, world.SceneObject);
            grenade.GrenadeVisuals.Transform.Position = from;
        }
        _instances.Add(grenade);
        Sound_Throw.Begin().SetPosition(from).SetDelay(ThrowDelay).Play();
        if (!_updateBinding.IsValid && world.Play is { } play)
            _updateBinding = play.OnUpdate.Register(0, this);
        return base.InvokeAbility(world, source, target);
    }

    public void OnUpdate()
    {
        // The index grows only when a grenade is kept, because RemoveAt moves the next one into
        // the same slot.
        for (var i = 0; i < _instances.Count;)
        {
            var grenade = _instances[i];
            if (grenade.World.IsAlive())
                Update(grenade);
            else
            {
                // The world is gone, so both marks are cleared and the check below removes the
                // grenade without touching that world.
                grenade.IsFlying = false;
                grenade.FireVisuals = null;
            }
            if (grenade.IsFlying || grenade.FireVisuals is not null)
                i++;
            else
                _instances.RemoveAt(i);
        }
        if (_instances.Count == 0)
            _updateBinding.Dispose();
    }

    /// <summary>Drops the grenades and fires when the run of the game ends.</summary>
    protected override void OnUnload()
    {
        _instances.Clear();
        _updateBinding.Dispose();
    }

    private void Update(Instance grenade)
    {
        var age = grenade.Timer.TimeSinceEvent;
        if (grenade.IsFlying)
        {
            if (age < 0)
                return;
            // Passes the shares of the flight at the last frame and at this one: at an age of 1 s
            // with frames of 0.02 s, these are 0.49 and 0.5. Fly runs before the check for the
            // explosion, so the grenade explodes where this last move puts it.
            Fly(grenade, MathF.Max(age - Clock.FrameTime, 0) / Duration, age / Duration);
            if (age > Duration)
                Explode(grenade);
        }
        if (grenade.FireVisuals is not { } fire)
            return;
        // The limit grows with the length of the frame, so the rate of burns does not hang on the
        // frame rate. A burn does half the damage, rounded down but at least 1: 10 gives 5, and 1
        // gives 1.
        if (Chance.Float() < Clock.FrameTime)
            grenade.World.IssueDamageArea(
                new DamageEvent(Math.Max(Damage / 2, 1), grenade.Position, default, grenade.World.Soldier), Radius, GenericTarget.TargetTypes.AllEnemy);
        if (age > Duration + FireDuration - LongestFlame)
            fire.Stop();
        if (age <= Duration + FireDuration)
            return;
        // The fire was borrowed from the world's effects, so it goes back there with the effect it
        // was made from. Clearing the field then lets OnUpdate drop the grenade.
        grenade.World.Effects?.ReturnInstance(FireEffect!, fire);
        grenade.FireVisuals = null;
    }

    private static void Fly(Instance grenade, float before, float now)
    {
        // Position includes the lift of the last frame. It is taken off to find the point on the
        // ground, which moves toward the target before the new lift is added; otherwise the lifts
        // would pile up.
        var ground = grenade.Position - new Vector3(0, GetLift(before), 0);
        var share = before >= 1 ? 1 : Scalar.Clamp01(Easing.MakeStateful(before, now));
        grenade.Position = Vector3.Lerp(ground, grenade.Target, share) + new Vector3(0, GetLift(now), 0);
        if (grenade.GrenadeVisuals is not { } visuals)
            return;
        visuals.Transform.Position = grenade.Position;
        visuals.Transform.Rotation =
            Turn.About(Vector3.UnitY, Clock.Time * 180 % 360) * Turn.About(grenade.Target - grenade.Position, Clock.Time * 360 % 360);
    }

    /// <summary>The height of the grenade above the ground. Each bounce is half as high as the last.</summary>
    private static float GetLift(float time)
    {
        var bounce = Easing.GetBounceData(Bounces, BounceSpacing, time);
        // The product with 4 is an arc that is 0 at both ends of a bounce and 1 in its middle.
        // Bounce 0 thus peaks at 1.05, bounce 1 at 0.55 and bounce 2 at 0.3.
        return MathF.Pow(2, -bounce.BounceId) * 4 * bounce.BounceL * (1 - bounce.BounceL) + LowestLift;
    }

    private void Explode(Instance grenade)
    {
        // From here only FireVisuals keeps the grenade in the list. Where no fire can be made, it
        // stays null and OnUpdate removes the grenade in the same pass.
        grenade.IsFlying = false;
        grenade.GrenadeVisuals?.Destroy();
        grenade.GrenadeVisuals = null;
        var (world, position) = (grenade.World, grenade.Position);
        world.IssueDamageArea(new DamageEvent(Damage, position, default, world.Soldier), Radius, GenericTarget.TargetTypes.AllEnemy);
        Sound_Explode.Begin().SetPosition(position).Play();
        if (world.Effects is not { } effects)
            return;
        effects.SpawnParticleAt(ParticleEffect, position);
        if (!FireEffect.IsAlive())
            return;
        grenade.FireVisuals = effects.RequireInstance(FireEffect);
        grenade.FireVisuals.Transform.Position = position;
        grenade.FireVisuals.Play();
    }
}
