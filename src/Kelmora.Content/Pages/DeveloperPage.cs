/*
 * Builds the developers' strip: a panel hidden at the start, with a note on the left and one row
 * of switches and buttons beside it. Build makes the strip and its UIDeveloperPanel first, because
 * the handlers below are methods of that panel. The local functions AddButton and AddToggle both
 * append to the captured row, so the order of the calls is the order of the controls. Most toggles
 * are stored in fields of the panel, while buttons act through Clicked.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Content.Pages;

/// <summary>The developers' strip along the upper edge.</summary>
internal static class DeveloperPage
{
    public static readonly Page<UIDeveloperPanel> Page = new("UIDeveloperPanel", Build);

    private const float Height = 96;

    private static UIDeveloperPanel Build(SceneObject parent)
    {
        var strip = parent.AddPanel(Page.Name, Style.Solid).AlongTop(Height);
        // While the strip is closed, it is above the edge of the screen.
        strip.RectTransform.Pivot = new(0.5f, 0);
        strip.SceneObject.Active = false;
        var panel = new UIDeveloperPanel { ReplacementMaterials = [new Material("Land")] };
        panel.DynamicText = new(strip.SceneObject.AddNote("{{FPS}} fps\n{{ZCount}} asleep · {{Quality}}").At(Corner.TL, Style.Margin, 18, 190, 64));
        strip.SceneObject.Add(panel);

        // The left inset of 220 leaves that end of the strip to the note, which is 190 wide.
        var row = strip.SceneObject.AddRow("Switches").Fill(220, 12, 12, 12).SceneObject;
        panel.TGL_TestAds = AddToggle("Ads");
        panel.TGL_Shadows = AddToggle("Sun");
        panel.TGL_Folaige = AddToggle("Grass");
        panel.TGL_FolShadows = AddToggle("Shade");
        panel.TGL_NoLoad = AddToggle("Hold");
        // This toggle isn't kept in a field: the panel learns of it only through Changed.
        AddToggle("x 10").Changed += panel.SetFastForward;
        AddButton("Heal").Clicked += panel.HealPlayer;
        AddButton("Save").Clicked += panel.SaveGame;
        AddButton("Load").Clicked += panel.LoadGame;
        AddButton("Unlock").Clicked += panel.UnlockAll;
        AddButton("Land").Clicked += panel.ToggleQuality;
        AddButton("+1 h").Clicked += panel.IdleSim1h;
        foreach (var (icon, currency) in ((string, string)[])[("Coin", Money.Coins), ("Gem", Money.Gems), ("Watt", Money.Watts)])
        {
            // Each button carries a UIDeveloperPanel_Resource of its own, so Deliver is bound to
            // one currency and needs no argument.
            var button = AddButton($"+ <icon={icon}>");
            button.Clicked += button.SceneObject.Add(new UIDeveloperPanel_Resource { Currency = Assets.Find<Currency>(currency) }).Deliver;
        }
        AddButton("Off").Clicked += () => panel.SetDevMode(false);
        return panel;

        Button AddButton(string label)
        {
            var button = row.AddButton(label, null, out var text).Sized(97, 72);
            text.Size = Style.Small;
            text.Fill(4, 0, 4);
            return button.ForMany();
        }

        Toggle AddToggle(string label)
        {
            var plate = row.AddPanel(label, Style.Deep).Sized(97, 72).SceneObject;
            plate.AddName(label, Style.Small, side: Corner.C).Fill(4, 0, 4);
            return plate.Add(new Toggle { Mark = plate.AddSelection().SceneObject });
        }
    }
}
