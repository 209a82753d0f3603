using Kelmora.Terrain;
using Kelmora.Units;

namespace Kelmora.Input;

/// <summary>Sends the squad to the ground under the pointer, and on with the pointer when that moves.</summary>
public class UXEntityMoveInteraction : UXGameInteraction
{
    private const float AttackRange = 10;
    private const float SnapRange = 5;

    private CommandResult _command;

    /// <summary>Raised when the squad was sent somewhere, with its new task.</summary>
    public event Action<Task>? OnIssueTask;

    /// <summary>
    /// Whether the gesture can send the squad. A second finger can't while the first one steers: it was meant for the
    /// other stick.
    /// </summary>
    public override bool CanInteract(UXGameInteractionDispatcher.Instance? instance) => PlayDispatcher.IsExploring
        && (instance is not { Performance.IsMouse: false } || PlayDispatcher.PlayUI?.TwinStickUI?.GetObjectNoLoad() is not { } sticks
            || sticks.Movement == default);

    public override bool OnBegin(Performance performance)
    {
        PlayDispatcher.TakeUpSign(performance.PositionCurrent);
        // A tap on a soldier doesn't send the squad to where he stands, unless he is in a fight, where every step
        // counts.
        _command = performance.DownCount == 0 && GameDispatcher?.GetInstanceData(performance)?.Entity is ESoldier { CurrentTarget.Target.IsSet: false }
            ? CommandResult.Invalid : IssueCommandForRay(GameDispatcher?.GetSight(performance) ?? default, performance);
        return _command.IsValid;
    }

    public override void OnUpdate(Performance performance)
    {
        if (performance.DownCount == 0 || !PlayDispatcher.IsExploring || PlayDispatcher.PlayUI is { IsCovered: true })
        {
            performance.SetInteraction(null, false);
            return;
        }
        if (_command.Task is not TaskMove move || World?.Squad is not { } squad || CameraManager.FindMainCamera() is not { } main
            || !FindPlace(UXPlayDispatcher.GetSight(main, performance.PositionCurrent), out var place, out _, out var isReached) || !isReached
            || World.BaseSegmentSystem?.FindHostileTurret(place) is not null)
            return;
        if (place != move.Location)
            move.SetLocation(place);
        // If the player steers the hero meanwhile, the squad follows the pointer again afterwards.
        if (!HasTask(squad, move) && PlayDispatcher.PlayUI?.TwinStickUI?.GetObjectNoLoad() is not { IsHeld: true })
            squad.AppendTask(move, cancelExisting: true, playEffects: false);
    }

    public CommandResult IssueCommandForRay(Ray ray, Performance performance)
    {
        if (World?.Squad is not { } squad || !FindPlace(ray, out var place, out var isTerrain, out var isReached))
            return CommandResult.Invalid;
        // The squad can't reach places in the sea or on a cliff, so it goes to the nearest place that it can reach.
        var near = place;
        isReached |= World.Navigation?.FindNearest(squad.GetPosition(), place, NavAgent.Human, out near) != true;
        var task = new TaskSoldierAttackMove(World, isReached ? place : near, AttackRange, isTerrain) { HaltRange = 0 };
        if (!squad.Order(task))
            return CommandResult.Valid;
        if (!isReached)
            Game.Instance?.PlayUI?.ShowRefusal("No way there. We go as near as we can.", performance.PositionCurrent);
        OnIssueTask?.Invoke(task);
        return new(true, task);
    }

    private static bool HasTask(Squad squad, Task task)
    {
        for (var i = 0; i < squad.Tasks.Count; i++)
            if (ReferenceEquals(squad.Tasks[i], task))
                return true;
        return false;
    }

    /// <summary>Finds where a ray meets the world, and the nearest place to it where a soldier can stand.</summary>
    private bool FindPlace(Ray ray, out Vector3 place, out bool isTerrain, out bool isReached)
    {
        place = default;
        isTerrain = false;
        isReached = false;
        if (World is not { } world || !world.Raycast(ray, out var hit))
            return false;
        (place, isTerrain) = (hit.Position, hit.IsTerrain);
        isReached = world.SampleNavPosition(place, out var near, SnapRange);
        if (isReached)
            place = near.position;
        return true;
    }

    /// <summary>Whether an order was given, and the task that can still be changed by the gesture.</summary>
    public readonly record struct CommandResult(bool IsValid, Task? Task)
    {
        public static CommandResult Valid => new(true, null);
        public static CommandResult Invalid => default;
    }
}
