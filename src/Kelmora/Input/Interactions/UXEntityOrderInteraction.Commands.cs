using System.Linq;
using Kelmora.Bases;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Input;

// Finds the order that suits the thing under the pointer, and gives it.
public partial class UXEntityOrderInteraction
{
    private bool IsHeroArmed => World?.Soldier is { WeaponBinding: not null };

    public bool CanInteractForEntity(Component? entity) => entity switch
    {
        ICustomInteractionTask => true,
        IInteractableEnabled enabled => enabled.CanInteract(Squad?.Leader),
        _ => entity is IInteractable,
    };

    public bool CanCommandForEntity(Component? entity) => CanInteractForEntity(entity) || CanAttack(entity);

    public bool IssueInteractionForEntity(Component? entity)
    {
        if (entity is ICustomInteractionTask custom)
            return custom.AttemptBeginInteraction();
        if (entity is not IInteractable interactable || Squad is not { } squad
            || entity is IInteractableEnabled enabled && !enabled.CanInteract(Squad?.Leader))
            return false;
        // In the view of a base, the store opens at once, without a soldier walking there.
        if (entity is EBuildingStoreInteract { Segment: { } home } store && PlayDispatcher is { IsExploring: false, PlayUI: { } hud } && hud.GetIsViewing(home))
        {
            World?.SelectAndFocusEntity(store);
            return true;
        }
        squad.Order(new TaskInteract(interactable));
        return true;
    }

    public bool IssueCommandForEntity(Component? entity)
    {
        // Things with an interaction of their own let the squad leave its car themselves.
        var isDriving = entity is not ICustomInteractionTask && CanInteractForEntity(entity) && !LeaveCarFor(entity!);
        if (CanCommandForEntity(entity))
            TakeUpMission(entity);
        if (isDriving || IssueInteractionForEntity(entity))
            return true;
        if (!CanAttack(entity) || Squad is not { } squad)
            return false;
        var isObeyed = squad.Order(new TaskSoldierAttackEntity(new GenericTarget(entity)));
        // All turrets of the base are attacked, the nearest first. Otherwise the squad could be led past one, or be
        // left under its fire.
        if (isObeyed && entity is ETurret { Segment: { } home })
            foreach (var turret in home.Structures.Where(World!.GetIsFoe).OrderByDescending(turret => Vector3.DistanceSquared(turret.Position, squad.Position)))
                squad.AppendTask(new TaskSoldierAttackEntity(new GenericTarget(turret)), cancelExisting: false, playEffects: false);
        return true;
    }

    /// <summary>The thing that an order would be for, or null.</summary>
    /// <param name="performance">The press, if it may also be on a ring or an icon.</param>
    public Component? FindTarget(Ray ray, Performance? performance) =>
        PlayDispatcher.FindBeast(ray, PlayDispatcher.RaycastEntity(ray, float.MaxValue, _tapFilter) ?? FindRinged(performance));

    /// <summary>The thing whose ring or icon was pressed, if it takes orders.</summary>
    private Component? FindRinged(Performance? performance) =>
        performance is not null && PlayDispatcher.FindMarked(performance.PositionCurrent) is { } ringed && TakesOrder(ringed) ? ringed : null;

    public bool CanCommandForRay(Ray ray, Performance performance) =>
        FindTarget(ray, performance) is not null || FindZombie(ray) is not null || CanAttack(FindTurretAt(ray));

    /// <summary>Whether a press would order an attack on an enemy that stands still.</summary>
    public bool IsForEnemy(Performance performance) => GetRay(performance) is var ray && CanAttack(FindTarget(ray, performance) ?? FindTurretAt(ray));

    /// <summary>Whether the order for a line of sight is to attack a sleeper or a beast.</summary>
    internal bool IsAtEnemy(Ray ray) => FindTarget(ray, null) is { } thing ? CanAttack(thing) : FindZombie(ray) is not null;

    /// <summary>
    /// Gives the order for a press. The nearest thing comes first, for which a mission may replace the order; then a
    /// sleeper, and then a hostile turret that was missed by a step.
    /// </summary>
    public CommandResult IssueCommandForRay(Ray ray, Performance performance)
    {
        var hover = FindTarget(ray, performance);
        // For a thing under a sign, the order below takes up the mission.
        if (hover is null || hover != PlayDispatcher.FindMarked(performance.PositionCurrent))
            PlayDispatcher.TakeUpSign(performance.PositionCurrent);
        if (IssueCommandOverride(hover, performance) || hover is not null && IssueCommandForEntity(hover))
            return CommandResult.Valid;
        if (FindZombie(ray) is not { } zombie || Squad is not { } squad)
            return IssueCommandForEntity(FindTurretAt(ray)) ? CommandResult.Valid : CommandResult.Invalid;
        var task = new TaskSoldierAttackById(World!, zombie);
        return new(true, squad.Order(task) ? task : null);
    }

    public bool IssueCommandOverride(Component? hover, Performance performance)
    {
        if (hover is null || GetTapOverride(hover.Transform) is not { } callback)
            return false;
        var isDriving = !LeaveCarFor(hover);
        TakeUpMission(hover);
        // Taking up a mission starts it again, and can register a new callback.
        return isDriving || (GetTapOverride(hover.Transform) ?? callback)(this, performance);
    }

    /// <summary>
    /// Takes up the mission that points at the pressed thing, or the unattended one that the thing belongs to.
    /// </summary>
    private void TakeUpMission(Component? pressed)
    {
        if (!pressed.IsAlive() || World?.MissionSystemV2 is not { } missions)
            return;
        if (missions.FindPointingAt(GenericTarget.FromComponent(pressed)) is { } mission)
            Squad?.TakeUp(mission);
        else if (missions.GetMissionInstance(pressed.GetAbove<MissionV2>()) is { IsUnattended: true } left)
            Squad?.TakeUp(left);
    }

    /// <summary>
    /// Lets the squad leave its car for a thing; returns false if it stays in. In the view of a base, it needn't leave
    /// the car.
    /// </summary>
    private bool LeaveCarFor(Component thing) => !PlayDispatcher.IsExploring || Squad?.LeaveCar(thing.Transform.Position) != false;

    private Ray GetRay(Performance performance) => GameDispatcher?.GetSight(performance) ?? default;

    private bool CanAttack(Component? entity) => IsHeroArmed && World!.GetIsFoe(entity);

    /// <summary>
    /// The hostile turret that a press missed by a step, or null. Soldiers who walked up to it would fall.
    /// </summary>
    private ETurret? FindTurretAt(Ray ray) =>
        World is { BaseSegmentSystem: { } bases } world && world.Raycast(ray, out var hit) ? bases.FindHostileTurret(hit.Position) : null;

    private uint? FindZombie(Ray ray) =>
        IsHeroArmed && World?.ZombieMapSystem is { } map && map.Raycast(ray, out var hit) ? hit.ZombieId : null;
}
