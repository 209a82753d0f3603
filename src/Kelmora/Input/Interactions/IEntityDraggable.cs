namespace Kelmora.Input;

/// <summary>A thing that can be picked up and put elsewhere.</summary>
public interface IEntityDraggable
{
    bool IsDraggable(UXEntityDragInteraction? interaction, Performance? performance);

    /// <summary>Called with true when a drag of this thing begins, and with false when it ends.</summary>
    void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable);
}
