/*
 * Builds two floating plates for the play screen: a card with icon, name, description and costs,
 * and a small bubble with one line of text. Each starts inactive and gets a component that holds
 * references to its texts and its group. Neither plate takes hits, so the pointer still reaches
 * what lies beneath. The card grows in height with its content, the bubble in width.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>Shows what the thing under the pointer is, and what it costs.</summary>
internal static class ToolTipPage
{
    public static readonly Page<UIToolTip> Page = new("UIToolTip", Build);

    public static readonly Page<UIToolAlert> Alert = new("UIToolAlert", BuildAlert);

    /// <summary>Builds a text above the thing that it is about, as wide as its words.</summary>
    private static UIToolAlert BuildAlert(SceneObject hub)
    {
        var bubble = hub.AddPanel(Alert.Name, Style.Solid).At(Corner.C, 0, 0, 300, 56, Corner.B);
        bubble.IsHitTarget = false;
        var box = bubble.SceneObject;
        box.Active = false;
        var line = box.Add<HorizontalLayout>();
        line.Padding = new(Style.Margin, Style.Margin, 0, 0);
        // Only the width follows the content: the words plus a margin on both sides. The height
        // stays at 56, which is also that of the text, so the words must keep to one line.
        box.Add<FitToContent>().Height = false;
        var text = box.AddText("", Style.Small).Sized(-1, 56);
        text.Wraps = false;
        return box.Add(new UIToolAlert { Text = text, Group = box.Add(new CanvasGroup { BlocksHits = false }) });
    }

    private static UIToolTip Build(SceneObject hub)
    {
        // Tool tips keep the same distance from the edges of the screen as all plates.
        var room = hub.AddRect("Tool tips").Fill(Style.Margin, Style.Margin, Style.Margin, Style.Margin);
        var card = room.AddPanel(Page.Name, Style.Solid).At(Corner.C, 0, 0, 400, 100, Corner.B);
        card.IsHitTarget = false;
        var box = card.SceneObject;
        box.Active = false;
        // The left padding keeps the texts clear of the icon, which begins at 18 and is 56 wide:
        // it ends at 74, and 16 remain before the texts at 90.
        box.Add<VerticalLayout>().Padding = new(90, 18, 14, 14);
        box.Add<FitToContent>().Width = false;
        var tip = new UIToolTip { Group = box.Add<CanvasGroup>(), Icon = box.AddIcon(Icons.Info).At(Corner.TL, 18, 18, 56, 56) };
        tip.Group.BlocksHits = false;
        // Without this, the vertical layout would stack the icon above the name as one more line,
        // instead of leaving it in its corner.
        tip.Icon.SceneObject.Add<LayoutElement>().IsIgnored = true;
        tip.DynamicText = new(box.AddName("{{Name}}").Sized(-1, 38), box.AddNote("{{Description}}"));
        var costs = box.AddRow("Costs", 10).SceneObject;
        tip.CostItems = [BuildCost(costs, Money.Coins), BuildCost(costs, Money.Watts)];
        return box.Add(tip);
    }

    private static UIResourceDisplay BuildCost(SceneObject row, string currency)
    {
        var place = row.AddRect(currency).Sized(140, 44);
        var display = new UIResourceDisplay { Currency = Assets.Find<Currency>(currency), Type = UIResourceDisplay.Types.Cost };
        // The icon takes the first 28 of the width, and the amount begins at 36, which leaves a
        // gap of 8.
        display.Icon = place.AddIcon(null).At(Corner.L, 0, 0, 28, 28);
        display.DynamicText = new(place.AddName("{{Amount}}", Style.Small).Fill(left: 36));
        return place.Add(display);
    }
}
