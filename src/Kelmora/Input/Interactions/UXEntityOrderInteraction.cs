using Kelmora.Units;

namespace Kelmora.Input;

/// <summary>
/// Orders the squad to use or attack the thing under the pointer. The order is given when the gesture begins.
/// </summary>
public partial class UXEntityOrderInteraction : UXGameInteraction
{
    private readonly TapOverrides<Func<UXEntityOrderInteraction, Performance, bool>> _tapOverrides = new();
    private readonly TappableFilter _tapFilter;
    private CommandResult _command;

    public UXEntityOrderInteraction() => _tapFilter = new TappableFilter(this);

    private Squad? Squad => World?.Squad;

    public override bool CanInteract(UXGameInteractionDispatcher.Instance? instance) =>
        PlayDispatcher.IsExploring && (instance is null || CanCommandForRay(GetRay(instance.Performance), instance.Performance));

    public override bool OnBegin(Performance performance)
    {
        PruneInvalidTapOverride();
        _command = IssueCommandForRay(GetRay(performance), performance);
        return _command.IsValid;
    }

    public override void OnUpdate(Performance performance)
    {
        if (performance.DownCount == 0)
            performance.SetInteraction(null, false);
    }

    public void RegisterOverride(Transform target, Func<UXEntityOrderInteraction, Performance, bool> callback, bool enable) =>
        _tapOverrides.Register(target, callback, enable);

    public Func<UXEntityOrderInteraction, Performance, bool>? GetTapOverride(Transform target) => _tapOverrides.Get(target);

    /// <summary>Whether a thing takes orders, by itself or because a mission waits for the press.</summary>
    private bool TakesOrder(Component thing) => GetTapOverride(thing.Transform) is not null || CanCommandForEntity(thing);

    public void PruneInvalidTapOverride() => _tapOverrides.Prune();

    /// <summary>Whether an order was given, and the task of the squad if there is one.</summary>
    public readonly record struct CommandResult(bool IsValid, Task? Task)
    {
        public static CommandResult Valid => new(true, null);
        public static CommandResult Invalid => default;
    }

    /// <summary>Finds things that the squad can be ordered to use or attack.</summary>
    private sealed class TappableFilter(UXEntityOrderInteraction interaction) : UXPlayDispatcher.IRaycastFilter<Component>
    {
        public Component? GetItemFromCollider(Component collider)
        {
            var entity = collider.GetAbove<MonoEntity>() ?? collider.GetAbove<IPlayItem>() as Component ?? collider;
            return interaction.TakesOrder(entity) ? entity : null;
        }
    }
}
