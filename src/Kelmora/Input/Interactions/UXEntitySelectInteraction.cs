namespace Kelmora.Input;

/// <summary>Selects a thing in the world when the gesture begins.</summary>
public class UXEntitySelectInteraction : UXGameInteraction
{
    /// <summary>
    /// What a press on a component selects: that component, another one that it names, or the nearest one above.
    /// </summary>
    public Component? GetSelectable(Component? component, Performance performance)
    {
        while (component.IsAlive())
        {
            if (component is IEntitySelectionRedirect redirect && redirect.ResolveSelectable(performance) is { } other
                && other is IEntitySelectable resolved && resolved.IsSelectable(this, performance))
                return other;
            if (component is IEntitySelectable selectable && selectable.IsSelectable(this, performance))
                return component;
            component = component.Transform.Parent?.SceneObject.GetAbove<IEntitySelectable>() as Component;
        }
        return null;
    }

    public override bool CanInteract(UXGameInteractionDispatcher.Instance? instance) =>
        instance is not null && GetSelectable(instance.Entity, instance.Performance) is MonoEntity;

    public override bool OnBegin(Performance performance)
    {
        if (GameDispatcher?.GetInstanceData(performance) is not { Entity: { } entity })
            return false;
        if (GetSelectable(entity, performance) is MonoEntity selected)
            World?.SelectAndFocusEntity(selected);
        return true;
    }

    public void ClearSelected()
    {
        if (World?.Selection is { Count: > 0 } selection)
            selection.Clear();
    }
}
