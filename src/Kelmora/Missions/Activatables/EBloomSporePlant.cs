/*
 * Runs a cycle of resting, charging, blowing and cooling down, driven by OnUpdate while the plant
 * is registered and not activated. A living soldier within the trigger radius starts it; after
 * that only time moves it on, through SetState, which also changes particles and sound. While
 * blowing, Spray deals damage in a growing circle. Damage taken runs beside the cycle: when the
 * hit points are used up, the plant is activated and the base class blows it up.
 */
using Kelmora.Engine.Particles;
using Kelmora.Foundation;
using Kelmora.Input;
using Kelmora.Mathematics;
using Kelmora.Rendering;
using Kelmora.Units;

namespace Kelmora.Missions;

/// <summary>A plant that sprays spores around itself when a soldier comes too near, until it is shot to pieces.</summary>
public class EBloomSporePlant : EActivatableBlowup, IEntityHitPoints, IEntityDamageable, IEntityOrderOnClick, IUpdatable
{
    private const float SprayInterval = 0.5f;

    private static readonly Vector3 BarPlace = new(0, 2.4f, 0);

    /// <summary>
    /// Static, so that one warning counts for all plants.
    /// </summary>
    private static readonly RunValue<bool> HasWarned = new();

    /// <summary>The distance, in metres, at which a soldier wakes the plant.</summary>
    public float TriggerRadius = 5;

    /// <summary>How far the plant sprays at first, in metres. At the end it reaches <see cref="DamageRadiusMax"/>.</summary>
    public float DamageRadiusMin = 3;
    public float DamageRadiusMax = 5;

    // How long each state lasts, in seconds.
    public float ChargeDuration = 1;
    public float BlowDuration = 2;
    public float CooldownDuration = 2;

    public ParticleSystem? ChargeParticles;
    public ParticleSystem? BlowParticles;
    public AudioClipBundle? Sound_Charge;
    public AudioClipBundle? Sound_Blow;

    /// <summary>
    /// Nothing in this class fills this from MaxHitPoints, so a plant with another maximum needs
    /// both values set.
    /// </summary>
    public int HitPoints = 10;
    public int MaxHitPoints = 10;

    private TimedEvent<States> _state = new(States.Resting);
    private InstancedBatch<HealthbarMesh.Instance>.Reference _healthBar;

    public enum States
    {
        Resting = 0,
        Charging = 1,
        Blowing = 2,
        Cooldown = 3,
    }

    public States State => _state.Value;

    int IEntityHitPoints.HitPoints => HitPoints;
    int IEntityHitPoints.MaxHitPoints => MaxHitPoints;

    public virtual void IssueDamage(in DamageEvent damage)
    {
        // Hits on a plant already shot to pieces are dropped, so it asks for its activation only
        // once, however long the fuse burns.
        if (HitPoints <= 0)
            return;
        HitPoints -= damage.Damage;
        MonoEntityExt.UpdateHPBar(this, ref _healthBar, BarPlace);
        if (HitPoints <= 0)
            SetActivated(true);
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            Play?.OnUpdate.Register(0, this, false);
        base.RegisterSelf(enable);
        ShowParticles(enable);
        if (enable)
            Play?.OnUpdate.Register(0, this, true);
    }

    public virtual void OnUpdate()
    {
        // An activated plant stops its cycle at once, so it sprays no more while the fuse of the
        // base class burns.
        if (!IsRegistered || IsActivated)
            return;
        var time = _state.TimeSinceEvent;
        switch (State)
        {
            // Nearness is asked only here. A soldier who walks away does not stop the cycle: with
            // the default durations it takes 1 + 2 + 2 = 5 seconds until the plant rests and looks
            // again.
            case States.Resting when IsSomebodyNear():
                SetState(States.Charging);
                Warn();
                break;
            case States.Charging when time > ChargeDuration:
                SetState(States.Blowing);
                break;
            case States.Blowing:
                // The spray comes before the test for the end, so one that falls due in the last
                // frame of this state is not lost.
                if (_state.FramePassesInterval(SprayInterval))
                    Spray(time / BlowDuration);
                if (time > BlowDuration)
                    SetState(States.Cooldown);
                break;
            case States.Cooldown when time > CooldownDuration:
                SetState(States.Resting);
                break;
        }
    }

    protected override void OnDisable()
    {
        _healthBar.Dispose();
        base.OnDisable();
    }

    private void SetState(States state)
    {
        // ShowParticles chooses the system by the current state. The old one therefore has to be
        // stopped before the state is set, and the new one started after it.
        ShowParticles(false);
        _state.Set(state);
        if (state is States.Charging or States.Blowing)
            (state == States.Charging ? Sound_Charge : Sound_Blow).Begin().SetPosition(Position).Play();
        ShowParticles(true);
    }

    /// <summary>Warns of the first plant that wakes: it looks like a flower, and the player does not see the spores at once.</summary>
    private void Warn()
    {
        // Outside the Explore mode the flag stays unset, so that a plant waking later can still
        // give the warning.
        if (HasWarned.Value || Game.Instance?.PlayUI is not { ViewMode: Hud.UIPlay.ViewModes.Explore } hud)
            return;
        HasWarned.Value = true;
        hud.ShowNotice(Name, "It stings whoever is near. Pressed, it is shot at.", null);
    }

    private void Spray(float progress)
    {
        // With the default values, one second into blowing is a progress of 0.5 and a radius of 4.
        // The clamp keeps a late frame from reaching beyond the maximum.
        var radius = Scalar.Lerp(DamageRadiusMin, DamageRadiusMax, Scalar.Clamp01(progress));
        var dealt = World!.IssueDamageArea(new DamageEvent(1, Position, default, this), radius, GenericTarget.TargetTypes.AllPlayer);
        World.ChallengeSystem?.NotifyBloomerDamage(dealt);
    }

    private bool IsSomebodyNear()
    {
        if (World?.Squad is not { } squad)
            return false;
        // Squares are compared to spare the root: a radius of 5 means less than 25, so a soldier
        // at exactly 5 does not count.
        for (var i = 0; i < squad.Soldiers.Count; i++)
            if (!squad.Soldiers[i].IsDead && Vector3.DistanceSquared(squad.Soldiers[i].Position, Position) < TriggerRadius * TriggerRadius)
                return true;
        return false;
    }

    private void ShowParticles(bool enable)
    {
        var particles = State switch
        {
            States.Charging => ChargeParticles,
            States.Blowing => BlowParticles,
            _ => null,
        };
        if (!particles.IsAlive())
            return;
        // A prefab is only a template, so the effects system emits it at the plant's place.
        // Otherwise the system is played and stopped directly.
        if (particles.GetIsPrefab())
            World?.Effects?.RegisterEmitter(particles, Transform, Effects.EmissionModes.FullSystem, enable);
        else if (enable)
            particles.Play();
        else
            particles.Stop();
    }
}
