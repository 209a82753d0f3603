using System.Linq;
using Kelmora.Bases;
using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Input;

// Which order suits what is under the pointer.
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
        // Whoever looks at the base wants to see what is sold there; nobody has to walk for it.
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
        // What asks first, or can be opened as well, sees to that itself.
        var isDriving = entity is not ICustomInteractionTask && CanInteractForEntity(entity) && !LeaveCarFor(entity!);
        if (CanCommandForEntity(entity))
            TakeUpMission(entity);
        if (isDriving || IssueInteractionForEntity(entity))
            return true;
        if (!CanAttack(entity) || Squad is not { } squad)
            return false;
        var isObeyed = squad.Order(new TaskSoldierAttackEntity(new GenericTarget(entity)));
        // Nobody is led past one turret to get at another, or left under its fire: the nearest comes first.
        if (isObeyed && entity is ETurret { Segment: { } home })
            foreach (var turret in home.Structures.Where(World!.GetIsFoe).OrderByDescending(turret => Vector3.DistanceSquared(turret.Position, squad.Position)))
                squad.AppendTask(new TaskSoldierAttackEntity(new GenericTarget(turret)), cancelExisting: false, playEffects: false);
        return true;
    }

    /// <summary>What an order there would be for.</summary>
    public Component? FindTarget(Ray ray, Performance performance) =>
        PlayDispatcher.FindBeast(ray, PlayDispatcher.RaycastEntity(ray, float.MaxValue, _tapFilter) ?? FindRinged(performance));

    /// <summary>What the pressed ring or icon is drawn around, if it takes orders.</summary>
    private Component? FindRinged(Performance performance) =>
        PlayDispatcher.FindMarked(performance.PositionCurrent) is { } ringed && TakesOrder(ringed) ? ringed : null;

    public bool CanCommandForRay(Ray ray, Performance performance) =>
        FindTarget(ray, performance) is not null || FindZombie(ray) is not null || CanAttack(FindTurretAt(ray));

    /// <summary>A press there would have something shot at that stands still.</summary>
    public bool IsForEnemy(Performance performance) => GetRay(performance) is var ray && CanAttack(FindTarget(ray, performance) ?? FindTurretAt(ray));

    /// <summary>
    /// The nearest thing comes first, and what a mission wants with it; a sleeper only where no thing took the order, then a turret that
    /// was missed by a step.
    /// </summary>
    public CommandResult IssueCommandForRay(Ray ray, Performance performance)
    {
        var hover = FindTarget(ray, performance);
        // What a sign stands over takes its mission up by itself.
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
        // Taken up, a mission begins anew, and waits anew for the press.
        return isDriving || (GetTapOverride(hover.Transform) ?? callback)(this, performance);
    }

    /// <summary>Whoever presses what a mission points at is on it, and so is who presses anything of one that keeps quiet.</summary>
    private void TakeUpMission(Component? pressed)
    {
        if (!pressed.IsAlive() || World?.MissionSystemV2 is not { } missions)
            return;
        if (missions.FindPointingAt(GenericTarget.FromComponent(pressed)) is { } mission)
            Squad?.TakeUp(mission);
        else if (missions.GetMissionInstance(pressed.GetAbove<MissionV2>()) is { IsUnattended: true } left)
            Squad?.TakeUp(left);
    }

    /// <summary>Gets the squad out of its car for a thing; false if they stay in. In a base much is pressed for which nobody walks.</summary>
    private bool LeaveCarFor(Component thing) => !PlayDispatcher.IsExploring || Squad?.LeaveCar(thing.Transform.Position) != false;

    private Ray GetRay(Performance performance) => GameDispatcher?.GetSight(performance) ?? default;

    private bool CanAttack(Component? entity) => IsHeroArmed && World!.GetIsFoe(entity);

    /// <summary>The hostile turret that a press missed by a step: who walks up to it falls.</summary>
    private ETurret? FindTurretAt(Ray ray) =>
        World is { BaseSegmentSystem: { } bases } world && world.Raycast(ray, out var hit) ? bases.FindHostileTurret(hit.Position) : null;

    private uint? FindZombie(Ray ray) =>
        IsHeroArmed && World?.ZombieMapSystem is { } map && map.Raycast(ray, out var hit) ? hit.ZombieId : null;
}
