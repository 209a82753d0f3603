namespace Kelmora.Input;

/// <summary>Can be selected.</summary>
public interface IEntitySelectable
{
    bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance);
    void NotifySelected(bool selected);
}
