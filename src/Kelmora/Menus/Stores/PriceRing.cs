using Kelmora.Engine.Interface;
using Kelmora.Hud;

namespace Kelmora.Menus;

/// <summary>
/// Shows a ring around the price when the player clicks elsewhere on the card, because only a click on the price buys.
/// </summary>
public sealed class PriceRing : Component, IPointerClickHandler
{
    public Button? Price;

    void IPointerClickHandler.OnPointerClick(PointerEvent e)
    {
        if (Price is { SceneObject.IsLive: true })
            UIBuildingPanel.ShowPulse(UIPlay.Instance, Price.RectTransform, stays: false).Forget();
    }
}
