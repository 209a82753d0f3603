/*
 * Builds the main menu as one dimmed page that starts inactive. Build makes the UIMainMenu
 * component first, because the account button and the main page attach its methods to their
 * clicks, and then fills in its name layouts, account text and main page. BuildMain stacks the
 * buttons, adds the help line and lets AddProcession put walking sleepers on the page. The
 * sleepers are left out when no zombie template with an animation bundle is found.
 */
using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Gui;
using Kelmora.Menus;
using Kelmora.Rendering;
using Kelmora.Zombies;

namespace Kelmora.Content.Pages;

/// <summary>The main menu: the game's name over the dimmed land, and the buttons for its pages.</summary>
internal static class MainMenuPage
{
    public static readonly Page<UIMainMenu> Page = new("UIMainMenu", Build);

    private const float Left = 96;

    private static UIMainMenu Build(SceneObject parent)
    {
        var dim = parent.AddRect<Image>(Page.Name).Fill();
        dim.Color = Color.Black.WithAlpha(0.34f);
        var page = dim.SceneObject;
        var below = page.AddRect<UIGradient>("Below").Fill();
        below.Gradient = new ColorGradient(Color.Black.WithAlpha(0.7f), Color.Black.WithAlpha(0.1f));
        below.IsHitTarget = false;
        page.Active = false;
        page.Add(new GUISubManager { AutoDisable = false, DeferIfNoActive = true });
        var menu = page.Add(new UIMainMenu
        {
            Group = page.Add<CanvasGroup>(), Sound_Activate = Style.FindSound("open"), Sound_Deactivate = Style.FindSound("close"),
        });
        menu.LayoutCapture = BuildName(page);
        menu.DynamicText = new(BuildAccount(page, menu));
        // The three pages are built while these arguments are evaluated, so each one exists before
        // BuildMain ties a button to it. Their order here is the order of their buttons.
        menu.MainPage = BuildMain(page, menu, [
            ("Saves", Icons.Save, SavesPart.Build(page)),
            ("Settings", Icons.Settings, SettingsPart.Build(page)),
            ("Challenges", Icons.Challenge, ChallengesPart.Build(page)),
        ]);
        BuildDeveloperKey(page);
        return menu;
    }

    /// <summary>Adds an invisible button for developers.</summary>
    private static void BuildDeveloperKey(SceneObject page)
    {
        var key = page.AddRect<UIHitSurface>("UIDevModeButton").At(Corner.BL, 0, 0, Style.TouchHeight, Style.TouchHeight).SceneObject;
        // The panel starts hidden. Its field stops one TouchHeight short of the right edge, where
        // the close button stands.
        var panel = page.AddRect("Code").At(Corner.BL, Left, Style.Margin, 400, Style.TouchHeight);
        panel.Active = false;
        var asked = key.Add(new UIDevModeButton { Panel = panel, InputField = panel.AddInput("Code").Fill(right: Style.TouchHeight) });
        panel.AddClose().At(Corner.R, 0, 0, Style.TouchHeight, Style.TouchHeight).Clicked += ((UIDevModeButton)asked).HidePanel;
    }

    /// <summary>Adds the game's name, which moves up into its corner when a page needs the room.</summary>
    private static UILayoutCapture BuildName(SceneObject page)
    {
        var name = page.AddName("KELMORA", 96);
        var motto = page.AddNote("Light the beacons. Let the ferry find its way home.");
        var layouts = page.Add<UILayoutCapture>();
        layouts.Items = [new(name.RectTransform), new(motto.RectTransform)];
        // Each pass moves both texts and then adds the layout under its name, so the placing has
        // to come first. HillUp puts the name at 64 and the motto at 180, Default at 128 and 244.
        // Default comes last because the texts stay where the last pass left them.
        foreach (var (layout, top) in ((string, float)[])[("HillUp", 64), ("Default", 128)])
        {
            name.At(Corner.TL, Left, top, 700, 120);
            motto.At(Corner.TL, Left + 2, top + 116, 700, 32);
            layouts.Add(layout);
        }
        return layouts;
    }

    /// <summary>
    /// Returns the text on the button, not the button, because the menu fills its placeholder
    /// through DynamicText. The icon covers 24 to 64 from the left, so the text starts at 80.
    /// </summary>
    private static Text BuildAccount(SceneObject page, UIMainMenu menu)
    {
        // A second press on the button that opened the menu falls into the corner.
        const float right = Style.Margin + Style.TouchHeight;
        var account = page.AddButton("Account", Style.Panel, out var text).At(Corner.TR, right, Style.Margin, 280, Style.TouchHeight);
        account.Labels.Add(account.SceneObject.AddIcon(Icons.Squad).At(Corner.L, 24, 0, 40, 40));
        account.Clicked += menu.ToggleLogin;
        page.AddText("Names stay on this machine", Style.Small, Style.Quiet, new(1, 0.5f))
            .At(Corner.TR, right, Style.Margin + Style.TouchHeight + 4, 400, 32);
        text.Value = "{{LogCue}}";
        text.Anchor = new(0, 0.5f);
        return text.Fill(left: 80, right: 16);
    }

    /// <summary>Adds sleepers who get up, walk a little, and sit down again.</summary>
    private static void AddProcession(SceneObject page)
    {
        // Pages can also be built where there is no horde.
        if (Assets.Find<ZombieTemplateCollection>(ZombieKinds.Walker) is not { Templates: [{ AnimationBundle: { } walker }, ..] })
            return;
        // The scale shrinks the strip from 2108 by 340 to about 1265 by 204.
        var picture = page.AddRect<RawImage>("Sleepers").At(Corner.BR, 0, 112, 2108, 340);
        picture.Transform.LocalScale = new(0.6f);
        picture.IsHitTarget = false;
        var way = picture.SceneObject.AddRect("Way").Fill(80, 70, 80, 230);
        // The sleepers walk towards the player.
        way.Transform.LocalRotation = Turn.Euler(0, 180, 0);
        // The check above makes sure that there is a bundle. The bundle must also have a first
        // baked mesh, which is read here.
        way.Add(new UIZombies
        {
            AnimationBundle = walker, ZombieMesh = walker.BakedMeshes[0], ZombieMaterial = new Material("Procession"),
            RawImage = picture
        });
    }

    private static UIPage BuildMain(SceneObject parent, UIMainMenu menu, (string Label, Sprite Icon, UIPage Page)[] ways)
    {
        var page = parent.AddRect("Main").Fill();
        page.Active = false;
        var main = page.Add(new UIPageAnimated { Animation = UIPageAnimated.Animations.Wait200ms });
        var items = new List<RectTransform>();
        Add("Back to the game", Icons.Left, Style.Accent).Clicked += menu.NavigateBack;
        foreach (var (label, icon, target) in ways)
            Add(label, icon).Clicked += target.NavigateToSelf;
        Add("Quit", Icons.Exit).Clicked += Application.Quit;
        const float step = Style.TouchHeight + Style.GroupGap;
        // With five buttons the factors run 2, 1, 0, -1, -2, so the stack stays centred for other
        // counts too. The loop has to follow the last Add, which changes the count.
        for (var i = 0; i < items.Count; i++)
            items[i].SceneObject.At(Corner.L, Left, ((items.Count - 1) * 0.5f - i) * step, 400, Style.TouchHeight, Corner.C);
        var keys = page.AddPanel("Keys").At(Corner.BL, Left, Style.Margin, 1480, 88);
        keys.IsHitTarget = false;
        var help = keys.SceneObject.AddNote("").Fill(20, 10, 10, 10);
        // The help is chosen at each activation, not while building, so it follows the input state
        // at the time the page opens.
        main.OnActivate += _ => help.Value = InputState.Device.HasTouched
            ? "Out in the land the left stick walks, and the right one aims and fires. Two fingers move, zoom and turn the view there,\nthree tilt "
                + "it. In a base, a flick changes the view."
            : $"Out in the land {InputState.LetterCross} walk. The arrow keys, the middle button and the edges of the screen move the view "
                + $"there, the wheel zooms it,\nand with Alt or Space the left button turns it. In a base, arrow keys and wheel change the view. "
                + (OperatingSystem.IsMacOS() ? "Control+Command+F fills the screen." : "F11 fills the screen.");
        AddProcession(page);
        // The list is copied here, so a button added later would not be among the transforms. The
        // help and the sleepers are not in it either.
        page.Add(new UIMenuAnimation { Group = page.Add<CanvasGroup>(), Transforms = [.. items] });
        return main;

        // Makes a button and puts it at the end of items, so the order of calls is the order in
        // the stack. The position is left to the loop above, which needs the final count. The
        // caller gets the button to attach its click.
        Button Add(string label, Sprite icon, Color? face = null)
        {
            var button = page.AddButton(label, face, out var text);
            text.Anchor = new(0, 0.5f);
            text.Fill(left: 84, right: 16);
            button.Labels.Add(button.SceneObject.AddIcon(icon).At(Corner.L, 28, 0, 36, 36));
            items.Add(button.RectTransform);
            return button;
        }
    }
}
