/*
 * Each use adds a beam to a list, so several can burn side by side. A single World.OnUpdate
 * callback, registered when a beam is added and none is running, serves them all and is disposed
 * with the last. In each frame a beam deals its area damage and moves on, or is removed once its
 * time is over or its world is gone.
 */
using Kelmora.Engine.Particles;
using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>A laser beam from the sky that wanders over the ground.</summary>
public sealed class AbilitySatLaser : Ability
{
    private const float Speed = 5;
    private const float Radius = 4;
    private const float TicksPerSecond = 10;
    private const float FirstTick = 0.05f;

    public ParticleSystem? LaserBeginParticles;
    public SceneObject? LaserTemplate;
    public float Duration = 3;
    public AudioClipBundle? Sound_Begin;

    /// <summary>The damage of one hit. The beam hits ten times a second.</summary>
    public int Damage = 1;

    private readonly List<Instance> _instances = [];
    private UpdateBinding _updateBinding;

    private sealed class Instance
    {
        public required World World;
        public TimedEvent Timer;
        public Vector3 Position;
        public Vector3 Velocity;
        public SceneObject? LaserVisuals;
    }

    public override bool InvokeAbility(World world, Squad? source, Vector3 target)
    {
        // A random level direction at speed 5, kept for the beam's whole life: in 3 seconds it
        // travels 15 units in a straight line.
        var way = Chance.InDisc().Unit() * Speed;
        _instances.Add(new Instance { World = world, Timer = TimedEvent.Now, Position = target, Velocity = new(way.X, 0, way.Y) });
        Sound_Begin.Begin().SetPosition(target).Play();
        if (!_updateBinding.IsValid)
            _updateBinding = World.OnUpdate.Register(0, Update);
        return true;
    }

    /// <summary>Drops the beams when the run of the game ends.</summary>
    protected override void OnUnload()
    {
        _instances.Clear();
        _updateBinding.Dispose();
    }

    private void Update()
    {
        // The index moves on only past a beam that stays, because RemoveAt shifts the next one
        // into the freed slot.
        for (var i = 0; i < _instances.Count;)
        {
            var laser = _instances[i];
            if (laser.World.IsAlive() && laser.Timer.TimeSinceEvent <= Duration)
            {
                Burn(laser);
                i++;
                continue;
            }
            laser.LaserVisuals?.Destroy();
            _instances.RemoveAt(i);
        }
        if (_instances.Count == 0)
            _updateBinding.Dispose();
    }

    private void Burn(Instance laser)
    {
        if (laser.Timer.FramePassesTime(0))
            laser.World.Effects?.SpawnParticleAt(LaserBeginParticles, laser.Position);
        var ticks = laser.Timer.GetFrameTicks(TicksPerSecond, FirstTick);
        // The ticks of one frame go out as one event: 3 ticks with a Damage of 2 deal 6.
        if (ticks > 0)
            laser.World.IssueDamageArea(new DamageEvent(ticks * Damage, laser.Position, default, laser.World.Soldier), Radius,
                GenericTarget.TargetTypes.AllEnemy);
        // Damage falls on the place before this step. The step must stay above the return, or a
        // beam without a template would stand still.
        laser.Position += laser.Velocity * Clock.FrameTime;
        if (!LaserTemplate.IsAlive())
            return;
        laser.LaserVisuals ??= Template.Instantiate(LaserTemplate, laser.World.SceneObject);
        laser.LaserVisuals.Transform.Position = laser.Position;
    }
}
