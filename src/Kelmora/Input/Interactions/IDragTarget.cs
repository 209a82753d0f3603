namespace Kelmora.Input;

/// <summary>A control on which things of the world can be dropped.</summary>
public interface IDragTarget
{
    bool AcceptsEntity(Component target);

    /// <summary>Called when a thing was dropped here; returns true when nothing else has to be done with it.</summary>
    bool NotifyDragEnded(UXEntityDragInteraction.Instance instance);
}
