namespace Kelmora.Bases;

/// <summary>Switches an object or a component on or off, depending on the mode and the level of a base.</summary>
public sealed class BaseTargetEnable : BaseConditional<BaseTargetEnable.Data>, IUpdatable
{
    /// <summary>The scene object or component to switch.</summary>
    public EngineObject? Target;

    /// <summary>Whether the target is on when no condition holds.</summary>
    public bool DefaultState;

    private Updatables.Reference _update;

    /// <param name="Delay">Seconds until the target is switched.</param>
    public record struct Data(float Delay, bool Enable);

    public override void SetState(int index)
    {
        base.SetState(index);
        if (!_update.IsValid && World?.Play is { } play)
            _update = play.OnUpdate.Register(0, this);
        // After loading, hours of the game can pass before the next frame, so the target is switched now if it is due.
        if (_update.IsValid)
            OnUpdate();
    }

    public void OnUpdate()
    {
        var (delay, enable) = State.Value < 0 ? new(0, DefaultState) : Conditions[State.Value].Data;
        if (State.TimeSinceEvent < delay)
            return;
        _update.Dispose();
        if (Target is SceneObject thing)
            thing.Active = enable;
        else if (Target is Component component)
            component.Enabled = enable;
        else
            Log.Error(Target is null ? "Unknown target " : $"Unknown target {Target.Name}", this);
    }

    protected override void OnDestroy() => _update.Dispose();
}
