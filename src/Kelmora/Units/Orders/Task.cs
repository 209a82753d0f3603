using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>
/// An order to one or several units. It says how well it suits a unit and which newer orders replace it, and in each
/// frame what the unit aims at and where it goes.
/// </summary>
/// <remarks>
/// For derived classes: <see cref="GetTaskScore"/> is also called with null, to ask whether an order is worth keeping that no
/// unit carries out now. A cancelled order can be given again, so keep what it needs for that. The list of orders calls a kind
/// "Unknown" that <c>UITaskQueueItem</c> doesn't know.
/// </remarks>
public abstract class Task
{
    private readonly List<MonoEntity> _sources = [];
    private TimedEvent<States> _state;

    [Flags]
    public enum Modes
    {
        Normal = 0,

        /// <summary>Shows no marker on the ground.</summary>
        Silent = 1,
    }

    public enum States
    {
        Ready = 0,
        Cancelled = 1,
    }

    public event Action<Task, States>? OnStateChanged;
    public event Action<MonoEntity, bool>? OnAgentRegistered;

    public Modes Mode { get; set; }

    public bool Silent
    {
        get => (Mode & Modes.Silent) != 0;
        set => Mode = value ? Mode | Modes.Silent : Mode & ~Modes.Silent;
    }

    public States State => _state.Value;

    /// <summary>The units that carry it out now. The same unit may be in the list twice.</summary>
    public IReadOnlyList<MonoEntity> Sources => _sources;

    /// <summary>How well the order suits the unit. The highest score wins; at 0 or less the unit must not carry it out.</summary>
    public virtual float GetTaskScore(MonoEntity? source) => GetTaskStateScore();

    /// <summary>True when the newer order replaces this one.</summary>
    public virtual bool GetIsEclipsed(Task newer) => newer is TaskMove;

    /// <summary>Sets what the unit aims at and where it goes in this frame.</summary>
    public virtual void UpdateTarget(MonoEntity source, ref TaskTarget target) => target.Clear();

    public virtual void RegisterSource(MonoEntity source, bool enable) => _sources.AddRemove(source, enable);

    public virtual void SetState(States state)
    {
        if (_state.Value == state)
            return;
        _state.Set(state);
        OnStateChanged?.Invoke(this, state);
    }

    public void Cancel() => SetState(States.Cancelled);
    public void Uncancel() => SetState(States.Ready);

    protected float GetTaskStateScore() => State == States.Ready ? 1 : 0;

    protected void NotifyAgentRegistered(MonoEntity agent, bool enable) => OnAgentRegistered?.Invoke(agent, enable);
}
