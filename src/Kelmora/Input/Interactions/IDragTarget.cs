namespace Kelmora.Input;

/// <summary>A control that things of the world can be dropped on.</summary>
public interface IDragTarget
{
    bool AcceptsEntity(Component target);

    /// <summary>It was dropped here; true when that was the end of it.</summary>
    bool NotifyDragEnded(UXEntityDragInteraction.Instance instance);
}
