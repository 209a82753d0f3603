namespace Kelmora.Bases;

/// <summary>An entity with a button on its panel that opens a page.</summary>
public interface IEntityWithSubPanel
{
    string GetOpenCue();
    bool IsSubPanelOpen { get; }
    void ToggleSubPanel();
}
