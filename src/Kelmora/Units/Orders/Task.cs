using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>
/// An order. Several units may carry out the same one. It tells how much it wants to be done by a unit, which newer
/// orders replace it, and each frame what the unit aims at and where it goes.
/// </summary>
public abstract class Task
{
    private readonly List<MonoEntity> _sources = [];
    private TimedEvent<States> _state;

    [Flags]
    public enum Modes
    {
        Normal = 0,

        /// <summary>Leaves no marker on the ground.</summary>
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

    /// <summary>Who carries it out now; the same one may be there twice.</summary>
    public IReadOnlyList<MonoEntity> Sources => _sources;

    /// <summary>Above 0 the unit may do it, and the highest wins; else it must not.</summary>
    public virtual float GetTaskScore(MonoEntity? source) => GetTaskStateScore();

    /// <summary>Whether it gives way to a newer order.</summary>
    public virtual bool GetIsEclipsed(Task newer) => newer is TaskMove;

    /// <summary>What the unit does in this frame.</summary>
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
