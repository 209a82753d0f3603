namespace Kelmora.Bases;

/// <summary>Opens a page of its own from its panel.</summary>
public interface IEntityWithSubPanel
{
    string GetOpenCue();
    bool IsSubPanelOpen { get; }
    void ToggleSubPanel();
}
