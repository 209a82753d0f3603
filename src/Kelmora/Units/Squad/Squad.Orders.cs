using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Units;

// The list of orders, newest first, and which soldier gets which.
public partial class Squad
{
    private const int MostResolves = 5;
    private const float FlashDuration = 0.4f;

    /// <summary>How near to the car a thing has to be, in metres, for the squad to get out and walk to it.</summary>
    private const float BesideCar = 8;

    private static readonly Color32 OrderFlash = new(102, 102, 102, 102);

    private readonly List<Task> _tasks = [];
    private Task? _followTask;

    public IReadOnlyList<Task> Tasks => _tasks;
    public float TimeSinceOrder => _ordered.TimeSinceEvent;

    /// <summary>Gives the squad an order of the player. False when it stays in its car instead.</summary>
    public bool Order(Task task)
    {
        if (!LeaveCar(task is TaskInteract or TaskBuild ? ((ITaskLocation)task).Location : null))
            return false;
        AppendTask(task, cancelExisting: true, playEffects: true);
        return true;
    }

    /// <summary>
    /// Lets the squad get out for work beside the car. For anything else the player is told how to drive there. True when the squad is on
    /// foot.
    /// </summary>
    public bool LeaveCar(Vector3? work)
    {
        if (Vehicle is not { } car)
            return true;
        // At a distance of 0 the order is to get into this very car, so the squad stays in it.
        if (work is { } place && Ground.DistanceSqr(place, car.Position) is > 0 and < BesideCar * BesideCar)
        {
            car.EjectParticipants();
            return true;
        }
        Game.Instance?.PlayUI?.ShowToolAlert(EVehicle.HowToDrive, car.Transform, isBelow: true);
        return false;
    }

    /// <summary>Protects the squad while the player reads what an order led to. Then the order ends for all soldiers.</summary>
    public async ValueTask Pause(Task order, ValueTask reading)
    {
        ESoldier[] readers = [.. _soldiers];
        foreach (var soldier in readers)
            soldier.RegisterInvlunerable(true);
        try
        {
            await reading;
        }
        finally
        {
            foreach (var soldier in readers)
                soldier.RegisterInvlunerable(false);
            order.Cancel();
        }
    }

    /// <summary>Gives an order. Older orders that it replaces are removed, on request all others.</summary>
    public void AppendTask(Task task, bool cancelExisting, bool playEffects)
    {
        task.Uncancel();
        _hasFallenBack = false;
        _ordered.Set();
        if (cancelExisting)
            foreach (var soldier in _soldiers)
                soldier.SetTask(null);
        for (var i = _tasks.Count - 1; i >= 0; i--)
        {
            // Listeners of a cancelled order may remove further orders.
            if (i >= _tasks.Count)
                continue;
            var other = _tasks[i];
            if (ReferenceEquals(other, task) || !cancelExisting && !other.GetIsEclipsed(task))
                continue;
            _tasks.RemoveAt(i);
            other.Cancel();
        }
        if (!_tasks.Contains(task))
            _tasks.Insert(0, task);
        if (!playEffects)
            return;
        if ((task as TaskBuild)?.Target?.Owner is { } site)
            World?.MonoEffects?.BeginFlash(site, OrderFlash, 1, FlashDuration);
        if ((task as TaskOccupy)?.Slot is { } slot)
            World?.MonoEffects?.BeginFlash(slot, OrderFlash, 1, FlashDuration);
        if (UpdateBestTasks())
            PlayOrderSound(task);
        // A fallen squad sets out only when a soldier is up again. Until then the player is told why nothing happens.
        if (IsExploreMode && task is not TaskTwinStick && IsDown && _soldiers is [{ Refusal: { } reason } hero, ..])
            Game.Instance?.PlayUI?.ShowRefusal(reason, hero.Transform);
    }

    public void RemoveTask(Task task) => _tasks.Remove(task);

    public void CallOff(Task task)
    {
        task.Cancel();
        RemoveTask(task);
        EndParts();
    }

    /// <summary>Cancels every order.</summary>
    public virtual void ClearTasks()
    {
        var tasks = _tasks.ToArray();
        _tasks.Clear();
        foreach (var task in tasks)
            task.Cancel();
        EndParts();
    }

    /// <summary>Ends what soldiers still do for an order that was removed.</summary>
    private void EndParts()
    {
        foreach (var soldier in _soldiers)
            if (soldier.GetIsControllable() && soldier.Task is { } own && !_tasks.Contains(own))
                soldier.SetTask(null);
        UpdateBestTasks();
    }

    /// <summary>Gives every soldier the order that suits him best. True when one of them got another order.</summary>
    public bool UpdateBestTasks()
    {
        while (_tasks.Count > 0 && !IsWanted(_tasks[0]))
            _tasks.RemoveAt(0);
        var isChanged = false;
        for (var i = 0; i < _soldiers.Count; i++)
        {
            var soldier = _soldiers[i];
            if (!soldier.IsAlive() || !soldier.GetIsControllable())
                continue;
            var task = GetBestTask(soldier);
            for (var n = 0; n < MostResolves && task is ITaskResolver composite; n++)
                task = composite.ResolveTask(soldier);
            // An order that is done already, or that the soldier cannot carry out, is not begun.
            if (task?.GetTaskScore(soldier) <= 0)
                task = null;
            if (ReferenceEquals(task, soldier.Task))
                continue;
            soldier.SetTask(task);
            if (task is null)
                continue;
            isChanged = true;
            if (ReferenceEquals(soldier.Task, task) && ReferenceEquals(Play?.Camera?.GetFollowTarget(), soldier.Transform))
                SetFollowTarget(soldier);
        }
        return isChanged;
    }

    /// <summary>
    /// The order with the highest score, of equals the newest. The soldier leaves his present order only for a better or newer one.
    /// </summary>
    public Task? GetBestTask(ESoldier soldier)
    {
        var best = soldier.Task;
        var bar = best is { State: Task.States.Ready } ? best.GetTaskScore(soldier) : 0;
        for (var i = 0; i < _tasks.Count; i++)
        {
            var score = _tasks[i].GetTaskScore(soldier);
            if (score <= 0 || score < bar || score == bar && i > 0)
                continue;
            (best, bar) = (_tasks[i], score);
        }
        return best;
    }

    /// <summary>Lets the camera follow a soldier, looking ahead to where his order leads.</summary>
    public void SetFollowTarget(ESoldier? soldier)
    {
        if (_followTask is ITaskLocationCallback old)
            old.OnLocationChanged -= FollowTask_OnLocationChanged;
        _followTask = soldier?.Task;
        Play?.FollowSquad();
        if (_followTask is ITaskLocationCallback task)
            task.OnLocationChanged += FollowTask_OnLocationChanged;
    }

    private void FollowTask_OnLocationChanged(Task task, Vector3 location) => Play?.FollowSquad();

    /// <summary>
    /// Whether a soldier can do something for an order. The fallen count only when all have fallen: otherwise they get up beside the
    /// others.
    /// </summary>
    private bool IsWanted(Task task)
    {
        foreach (var soldier in _soldiers)
            if ((!soldier.IsDead || IsDown) && task.GetTaskScore(soldier) > 0)
                return true;
        return false;
    }

    /// <summary>Removes orders that no soldier carries out or could carry out.</summary>
    private void PruneTasks()
    {
        for (var i = 0; i < _tasks.Count; i++)
            if (_tasks[i].Sources.Count == 0 && _tasks[i].GetTaskScore(null) <= 0)
                _tasks.RemoveAt(i--);
    }

    private void PlayOrderSound(Task task)
    {
        var sound = task switch
        {
            TaskMove => Sound_IssueMove,
            TaskSoldierAttack => Sound_IssueAttack,
            _ => Sound_IssueInteract,
        };
        var play = sound.Begin();
        if (task is ITaskLocation place)
            play = play.SetPosition(place.Location);
        play.Play();
    }
}
