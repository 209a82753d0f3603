namespace Kelmora.Bases;

/// <summary>Opens the fog around a place, depending on the mode and the level of a base.</summary>
public sealed class BaseLOSReveal : BaseConditional<BaseLOSReveal.Data>, IUpdatable
{
    private const float EyeHeight = 2;

    private SightRange _sight;
    private Updatables.Reference _update;

    /// <param name="Delay">Seconds until the fog opens.</param>
    /// <param name="LOSRange">How far the fog opens, in metres.</param>
    public record struct Data(float Delay, int LOSRange);

    public override void SetState(int index)
    {
        base.SetState(index);
        if (!_update.IsValid && World?.Play is { } play)
            _update = play.OnUpdate.Register(0, this);
    }

    public void OnUpdate()
    {
        var (delay, range) = State.Value < 0 ? default : Conditions[State.Value].Data;
        if (State.TimeSinceEvent < delay)
            return;
        var target = SightRange.MakeAgent(Transform.Position, range, Transform.Position.Y, EyeHeight);
        if (!_sight.Ease(World?.LOSSystem, SceneObject.InstanceId, target, Chance.Float()))
            _update.Dispose();
    }

    protected override void OnDestroy() => _update.Dispose();
}
