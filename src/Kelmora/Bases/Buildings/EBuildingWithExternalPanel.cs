using System.Threading.Tasks;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Bases;

/// <summary>A building whose panel has a button that opens a whole page.</summary>
public class EBuildingWithExternalPanel : EBuilding, IEntityWithSubPanel
{
    public CrossSceneReference<UIPage>? SubPanelUI;
    public string OpenCue = "Open";

    public bool IsSubPanelOpen => SubPanelUI?.ResolveObjectNoLoad() is { IsActive: true };

    public string GetOpenCue() => OpenCue;

    public void ToggleSubPanel() => TogglePage().Forget();

    /// <summary>Called when the page is loaded and about to open or close.</summary>
    protected virtual void PreparePage(UIPage page) { }

    private async ValueTask TogglePage()
    {
        if (SubPanelUI is null || await SubPanelUI is not { } page)
            return;
        PreparePage(page);
        page.ToggleSelf();
    }
}
