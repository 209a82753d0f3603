using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>Only the price buys: a press beside it, on its card, shows where it is.</summary>
public sealed class PriceRing : Component, IPointerClickHandler
{
    public Button? Price;

    void IPointerClickHandler.OnPointerClick(PointerEvent e)
    {
        if (Price is { SceneObject.IsLive: true })
            UIBuildingPanel.ShowPulse(UIPlay.Instance, Price.RectTransform, stays: false).Forget();
    }
}
