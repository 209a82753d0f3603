namespace Kelmora.Input;

/// <summary>Can be picked up and put elsewhere.</summary>
public interface IEntityDraggable
{
    bool IsDraggable(UXEntityDragInteraction? interaction, Performance? performance);

    /// <summary>When a drag of it begins, and when it ends.</summary>
    void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable);
}
