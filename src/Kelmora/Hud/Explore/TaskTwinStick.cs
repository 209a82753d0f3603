using System.Threading.Tasks;
using Kelmora.Bases;
using Kelmora.Engine.Collision;
using Kelmora.Foundation;
using Kelmora.Terrain;
using Kelmora.Units;
using Kelmora.Zombies;
using Task = Kelmora.Units.Task;

namespace Kelmora.Hud;

/// <summary>The order while the player steers the squad with two sticks: one to walk, the other to aim.</summary>
public sealed class TaskTwinStick : Task
{
    private const float Idle = 1e-10f;
    private const float Ahead = 2;
    private const float OffWall = 0.02f;
    private const int MostWalls = 3;
    private const float Range = 10;
    private const float BodyRadius = 0.8f;
    private const float FoeRadius = 1.2f;

    // The slanted view makes aiming inexact, so enemies this near to the line count as well.
    private const float FoeMargin = 2;

    private static readonly RunValue<TaskTwinStick> Shared = new(static () => new() { EnableAssisted = true });

    private readonly Collider?[] _shapes = new Collider?[256];

    /// <summary>True when walkers slide along walls.</summary>
    public bool EnableAssisted;

    /// <summary>The one order that the squad uses.</summary>
    public static TaskTwinStick Instance => Shared.Value;

    /// <summary>The sticks that steer. The order of the squad finds those of the HUD by itself.</summary>
    public UITwinStick? TwinStickUI { get; set; }

    public override void RegisterSource(MonoEntity source, bool enable)
    {
        var had = Sources.Count > 0;
        base.RegisterSource(source, enable);
        if (Sources.Count > 0 != had)
            SetActive(!had).Forget();
    }

    public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
    {
        if (!TwinStickUI.IsAlive())
        {
            base.UpdateTarget(source, ref target);
            return;
        }
        target.SetTarget(GetTarget(source, target.Target.Value));
        // A soldier who shoots at a turret has to come into range, so his place is left to the attack.
        if (target.Target.Value.Component is ETurret && TwinStickUI.Movement.LengthSquared() < Idle)
            target.ClearLocation();
        else
            target.SetLocation((source as ESoldier)?.FindPlaceByStanding() ?? GetLocation(source));
    }

    private async ValueTask SetActive(bool enable)
    {
        if (enable && !TwinStickUI.IsAlive())
        {
            if (Game.Instance?.PlayUIRef is not { } hudReference || await hudReference is not { TwinStickUI: { } reference }
                || await reference is not { } stick)
                return;
            // The order may have ended while the interface was loading.
            if (TwinStickUI.IsAlive() || Sources.Count == 0)
                return;
            TwinStickUI = stick;
        }
        if (TwinStickUI.IsAlive())
            TwinStickUI.RegisterActive(enable);
    }

    /// <summary>The direction on the land that a stick points in. The stick's right is the right of the view.</summary>
    public static Vector3 GetWay(Play? play, Vector2 stick) => (play?.Camera?.ToGround(stick) ?? stick).Unit().Y(0);

    /// <summary>The place that the stick sends a unit to: a short way ahead.</summary>
    private Vector3 GetLocation(MonoEntity source)
    {
        var start = source.Position;
        if (source is ESoldier { IsLeftBehind: true, Squad.Leader: { } leader })
            return leader.Position;
        var stick = TwinStickUI!.Movement;
        if (stick.LengthSquared() < Idle)
            return start;
        var wanted = GetWay(source.World?.Play, stick);
        if (!EnableAssisted || source.World?.Navigation is not { } ground)
            return start + wanted * Ahead;
        var direction = wanted;
        for (var walls = 0; walls < MostWalls; walls++)
        {
            var end = start + direction * Ahead;
            if (!ground.Raycast(start, end, NavAgent.Human, out var border, out var normal))
                return end;
            direction = (wanted - normal * Vector3.Dot(wanted, normal)).Unit();
            start = border + normal * OffWall;
        }
        return start;
    }

    private GenericTarget GetTarget(MonoEntity source, GenericTarget current)
    {
        if (source.World is not { IsInitialised: true, ZombieMapSystem: { } map, ZombieSystem: { } zombies } world)
            return GenericTarget.None;
        var stick = TwinStickUI!.Attack;
        if (stick.LengthSquared() >= Idle)
        {
            var aim = new Ray(source.Position, GetWay(world.Play, stick));
            var foe = FindFoe(world, aim, source is ESoldier shooter ? MathF.Max(Range, shooter.AttackRange) : Range, out var nearest);
            return map.Raycast(aim, out var hit, MathF.Min(nearest, Range), useY: false, BodyRadius) ? GenericTarget.FromZombieId(zombies, hit.ZombieId)
                : foe ?? GenericTarget.FromAim(TwinStickUI.JoystickAttack!);
        }
        if (world.Squad is { Leader.EnableAutoAttack: false })
            return GenericTarget.None;
        // A turret stays the target only while it is near, which is checked below.
        if (current.Component is UIJoystick or ETurret || !current.IsAlive)
            current = GenericTarget.None;
        var known = current.Component is ZSystem ? current.Id : ZSystem.InvalidZombieId;
        var sleeper = map.GetPriorityTargetZombie(source.Position, Range, source.Position + source.Transform.Forward, known, includeNonAggro: false);
        var enemy = sleeper == ZSystem.InvalidZombieId || current.EqualsZombie(sleeper) ? current : GenericTarget.FromZombieId(zombies, sleeper);
        return source is ESoldier soldier ? soldier.ChooseEnemy(enemy) : enemy;
    }

    /// <summary>
    /// Finds the first turret, beast, plant or tin in the direction of the stick, and its distance. Targets on the line come
    /// before those beside it.
    /// </summary>
    private GenericTarget? FindFoe(World world, Ray aim, float range, out float distance)
    {
        (GenericTarget? first, distance) = (null, 2 * range);
        var count = Colliders.OverlapSphere(aim.At(range / 2), range / 2, -1, _shapes);
        for (var i = 0; i < count; i++)
            Look(_shapes[i]!.GetAbove<IEntityDamageable>(), ref first, ref distance);
        for (var i = 0; i < world.Targetables?.Damageables.Count; i++)
            Look(world.Targetables.Damageables[i], ref first, ref distance);
        return first;

        void Look(IEntityDamageable? thing, ref GenericTarget? first, ref float distance)
        {
            if (thing is not Component body || !body.IsAlive() || !world.GetIsFoe(thing))
                return;
            var way = (body.Transform.Position - aim.Origin) with { Y = 0 };
            var along = Vector3.Dot(way, aim.Direction);
            var aside = (way - along * aim.Direction).LengthSquared();
            if (along <= 0 || along >= range || aside >= FoeMargin * FoeMargin)
                return;
            if (aside >= FoeRadius * FoeRadius)
                along += range;
            if (along < distance)
                (first, distance) = (new GenericTarget(body), along);
        }
    }
}
