using Kelmora.ScriptingV2;

namespace Kelmora.WorldLogic;

/// <summary>
/// Leads the world through a sequence of states. Each state has a condition that ends it and a script that runs during
/// it, and things of the scene can be present in a range of states. The number of the current state is saved.
/// </summary>
public sealed class WorldProgression : Component, IUpdatable
{
    /// <summary>The message for a thing that is notified through its <see cref="IProgressionTarget"/>.</summary>
    public const string CallbackStr = "-callback-";

    private const int NotStarted = -1;

    /// <summary>True to notify all things of the first state, not only those that are present in it.</summary>
    public bool ForceInvoke;

    public StateData[] States = [];
    public EnableConditions[] EnabledStates = [];

    private Execution? _execution;
    private Updatables.Reference _updateBinding;

    /// <summary>Raised with the number of the state that begins, even when it is the same state again.</summary>
    public event Action<int>? OnCounter;

    /// <summary>The condition that ends a state, and the script that runs until then.</summary>
    public struct StateData
    {
        public WorldCondition? Condition;
        public RoutineReference Script;
    }

    /// <summary>
    /// A thing, and the message by which it is notified. Without a message, the thing is switched on and off.
    /// </summary>
    public readonly record struct TargetData(SceneObject? Object, string? Message = null)
    {
        public override string ToString() => $"{Object}:{Message}";
    }

    /// <param name="ValidRange">The first and the last state in which the thing is there.</param>
    public readonly record struct EnableConditions(TargetData Target, (int X, int Y) ValidRange)
    {
        public bool Includes(int counter) => counter >= ValidRange.X && counter <= ValidRange.Y;
    }

    /// <summary>
    /// The number of the current state. Setting it directly notifies no things; use <see cref="SetCounter"/> for that.
    /// </summary>
    public int Counter { get; set; } = NotStarted;

    /// <summary>
    /// Begins a state, and notifies the things for which that makes a difference. With
    /// <paramref name="force"/>, all things are notified.
    /// </summary>
    public void SetCounter(int value, bool force)
    {
        var were = new HashSet<TargetData>();
        foreach (var entry in EnabledStates)
            if (entry.Target.Object is not null && entry.Includes(Counter))
                were.Add(entry.Target);
        Counter = value;
        OnCounter?.Invoke(value);
        foreach (var entry in EnabledStates)
            if (entry.Includes(value) is var isOn && (force || isOn != were.Contains(entry.Target)))
                Tell(entry.Target, isOn);
        BeginState();
    }

    public void OnUpdate()
    {
        _execution?.Update();
        if ((uint)Counter < (uint)States.Length && States[Counter].Condition is { } condition
            && Game.Instance is { Play.World: { } world } && condition.GetResult(world))
            SetCounter(Counter + 1, force: false);
    }

    protected override void OnCreate() => SetCounter(0, ForceInvoke);

    protected override void OnEnable() => Game.Instance?.Coordinator?.RegisterProgresion(this, true);
    protected override void OnDisable() => Game.Instance?.Coordinator?.RegisterProgresion(this, false);

    protected override void OnDestroy()
    {
        _updateBinding.Dispose();
        _execution?.ForceEnd();
    }

    private void BeginState()
    {
        var isState = (uint)Counter < (uint)States.Length;
        var routine = isState ? States[Counter].Script.Require() : null;
        if (_execution is null || _execution.Routine != routine)
        {
            _execution?.ForceEnd();
            _execution = routine is null ? null : new Execution(routine);
        }
        SetUpdateRequired(_execution is not null || isState && States[Counter].Condition is not null);
    }

    private void SetUpdateRequired(bool isRequired)
    {
        if (isRequired == _updateBinding.IsValid)
            return;
        if (!isRequired)
            _updateBinding.Dispose();
        else if (Game.Instance is { Play: { } play })
            _updateBinding = play.OnUpdate.Register(0, this);
    }

    private void Tell(TargetData target, bool isOn)
    {
        if (target.Object is not { } thing)
        {
            Log.Warning("Detected null target", this);
            return;
        }
        try
        {
            if (string.IsNullOrEmpty(target.Message))
                thing.Active = isOn;
            else if (target.Message == CallbackStr)
                thing.Get<IProgressionTarget>()?.SetProgressionValue(this, isOn);
            else if (thing.Get<IProgressionMessages>()?.Receive(target.Message, isOn) != true)
                throw new InvalidOperationException("The message is unknown.");
        }
        catch (Exception error)
        {
            Log.Error($"Failed to run callback {target}", thing);
            Log.Exception(error, thing);
        }
    }
}
