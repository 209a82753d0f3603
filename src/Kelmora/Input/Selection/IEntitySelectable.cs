namespace Kelmora.Input;

/// <summary>An entity that can be selected.</summary>
public interface IEntitySelectable
{
    bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance);
    void NotifySelected(bool selected);
}
