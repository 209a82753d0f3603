using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>What the thing under the pointer is, and costs.</summary>
internal static class ToolTipPage
{
    public static readonly Page<UIToolTip> Page = new("UIToolTip", Build);

    public static readonly Page<UIToolAlert> Alert = new("UIToolAlert", BuildAlert);

    /// <summary>As wide as its text, above what it is about.</summary>
    private static UIToolAlert BuildAlert(SceneObject hub)
    {
        var bubble = hub.AddPanel(Alert.Name, Style.Solid.WithAlpha(1)).At(Corner.C, 0, 0, 300, 56, Corner.B);
        bubble.IsHitTarget = false;
        var box = bubble.SceneObject;
        box.Active = false;
        var line = box.Add<HorizontalLayout>();
        line.Padding = new(Style.Margin, Style.Margin, 0, 0);
        box.Add<FitToContent>().Height = false;
        var text = box.AddText("", Style.Small).Sized(-1, 56);
        text.Wraps = false;
        return box.Add(new UIToolAlert { CoveredHeight = 104, Text = text, Group = box.Add(new CanvasGroup { BlocksHits = false }) });
    }

    private static UIToolTip Build(SceneObject hub)
    {
        var card = hub.AddPanel(Page.Name, Style.Solid.WithAlpha(1)).At(Corner.C, 0, 0, 400, 176, Corner.B);
        card.IsHitTarget = false;
        var box = card.SceneObject;
        box.Active = false;
        var tip = new UIToolTip { CostHeight = 44, Group = box.Add<CanvasGroup>(), Icon = box.AddIcon(Icons.Info).At(Corner.TL, 18, 18, 56, 56) };
        tip.Group.BlocksHits = false;
        var name = box.AddName("{{Name}}").At(Corner.TL, 90, 14, 292, 36);
        var description = box.AddNote("{{Description}}").At(Corner.TL, 90, 52, 292, 64);
        description.SmallestSize = 18;
        tip.DynamicText = new(name, description);
        tip.CostItems = [BuildCost(box, Money.Coins, 90), BuildCost(box, Money.Watts, 240)];
        return box.Add(tip);
    }

    private static UIResourceDisplay BuildCost(SceneObject card, string currency, float left)
    {
        var place = card.AddRect(currency).At(Corner.BL, left, 14, 140, 36);
        var display = new UIResourceDisplay { Currency = Assets.Find<Currency>(currency), Type = UIResourceDisplay.Types.Cost };
        display.Icon = place.AddIcon(null).At(Corner.L, 0, 0, 28, 28);
        display.DynamicText = new(place.AddName("{{Amount}}", Style.Small).Fill(left: 36));
        return place.Add(display);
    }
}
