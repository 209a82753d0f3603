/*
 * Builds three pages that announce something new. The item and the chest stand on a RevealStage,
 * whose ground passes a press anywhere to Tapped, and they share one BusyReference. The special
 * reveal is a band across the play view that takes no presses. The chest and the band are moved by
 * clips that find their targets by object name, so a renamed object needs the same change in its
 * clip.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Animation;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>The pages that celebrate something new: a turret, a thing in a chest, a lit base.</summary>
internal static class RevealPages
{
    public static readonly Page<UIItemReveal> Item = new("UIItemReveal", BuildItem);
    public static readonly Page<UIChestReveal> Chest = new("UIChestReveal", BuildChest);
    public static readonly Page<UISpecialReveal> Special = new("UISpecialReveal", BuildSpecial);

    /// <summary>
    /// Shared by the item and the chest; the special reveal sets no Busy.
    /// </summary>
    private static readonly BusyReference Importance = new() { Name = "Reveal", Importance = Busy.Id_Zoomer };

    private static UIItemReveal BuildItem(SceneObject layer)
    {
        var reveal = RevealStage.Build<UIItemReveal>(layer, Item.Name, out var contents, out var ground);
        ground.Clicked += reveal.Tapped;
        reveal.Busy = Importance;
        reveal.BeginSound = Style.FindSound("reveal");
        // After this time, the name is visible.
        reveal.MinDuration = 1.5f;
        // If the page closed earlier, a player who reads slowly could press what was below it.
        reveal.MaxDuration = 20;
        reveal.Pivot = contents.AddModelPlace("Model", -110, 204);

        // The name's panel reaches from -180 down to -292 and the one with the stats from -300 to
        // -388, which leaves 8 between them and room for the prompt at -420.
        reveal.RT_NamePanel = BuildPanel(contents, "Name", -236, 112, out var names);
        reveal.RT_StatsPanel = BuildPanel(contents, "Stats", -344, 88, out var stats);
        reveal.DynamicText = new(
            names.AddName("{{Action}}", Style.Small, Style.Lamp, Corner.C).AlongTop(34, top: 8),
            names.AddName("{{Name}}", Style.Large, side: Corner.C).AlongBottom(64, 24, 24, 6),
            stats.AddText("{{Description}}").Fill(32, 0, 360),
            stats.AddName("+{{Income}}/min", color: Style.Amber, side: Corner.R).Fill(660, 0, 32));
        var prompt = contents.AddText("Click to go on", Style.Small, Style.Quiet, new(0.5f)).At(Corner.C, 0, -420, 400, 32);
        // A press on the prompt has to reach the ground behind it, which handles the tap.
        prompt.IsHitTarget = false;
        reveal.Prompt = prompt;
        return reveal;
    }

    /// <summary>Adds a panel that opens from its middle, while its contents stay in their place.</summary>
    private static RectTransform BuildPanel(SceneObject contents, string name, float height, float size, out SceneObject inside)
    {
        var panel = contents.AddPanel(name, Style.Solid).At(Corner.C, 0, height, 1000, size);
        panel.IsHitTarget = false;
        panel.SceneObject.Add<RectMask>();
        // The inside has a fixed size instead of filling the panel. When the panel is made
        // smaller, its mask cuts the contents off and they aren't squeezed.
        inside = panel.SceneObject.AddRect("Inside").At(Corner.C, 0, 0, 1000, size);
        return panel.RectTransform;
    }

    private static UIChestReveal BuildChest(SceneObject layer)
    {
        var reveal = RevealStage.Build<UIChestReveal>(layer, Chest.Name, out var contents, out var ground);
        ground.Clicked += reveal.Tapped;
        reveal.Busy = Importance;
        reveal.TapSound = Style.FindSound("chest tap");
        reveal.OpenSound = Style.FindSound("chest");
        reveal.StingSound = Style.FindSound("reveal");

        var chest = contents.AddModelPlace("Chest", -140, 340).SceneObject;
        reveal.ChestAnimator = Gifts.RewardChest(chest);
        // This animator and the one of the page both run on unscaled time, so the chest and the
        // thing that rises from it keep the same pace.
        reveal.ChestAnimator.IsUnscaled = true;
        // Has no size, because it serves as the handle that the clip scales and moves; the model
        // hangs below it.
        var rising = contents.AddRect("Rising").At(Corner.C, 0, 0, 0, 0);
        reveal.ItemPivot = rising.AddModelPlace("Item", 270, 370, 180);

        // The title and the name form one sentence, so both appear together.
        var title = contents.AddName("{{Title}}", Style.Normal, Style.Lamp, Corner.C).At(Corner.C, 0, -236, 1000, 48);
        // The clip looks for this name, as it does for the two below.
        title.SceneObject.Name = "Item title";
        var name = contents.AddName("{{Text}}", Style.Large, side: Corner.C).At(Corner.C, 0, -290, 1000, 80);
        name.SceneObject.Name = "Item name";
        var description = contents.AddText("{{Description}}", anchor: new(0.5f, 1)).At(Corner.C, 0, -368, 1300, 76);
        description.SceneObject.Name = "Item description";
        var prompt = contents.AddText("{{Prompt}}", Style.Small, Style.Quiet, new(0.5f)).At(Corner.C, 0, -420, 800, 32);
        prompt.IsHitTarget = false;
        reveal.Prompt = prompt;
        reveal.DynamicText = new(title, name, description, prompt);
        // Sits on the contents, the parent of the objects that the clip names.
        reveal.Animator = contents.Add(new Animator { Controller = RiseOutOfTheChest(), IsUnscaled = true });
        return reveal;
    }

    /// <summary>
    /// Makes the movement that lifts the thing out of the chest. It waits at its beginning until the chest is open.
    /// </summary>
    private static AnimatorController RiseOutOfTheChest()
    {
        // Two keys with the same value hold it still. The thing has no size until 0.85, grows to
        // 1.05 at 1.25 and settles at 1 by 1.5, while it comes down from 50 to its place by 1.3.
        // The texts stay at zero until 1.2 and are full at 1.5, so they follow the thing.
        var rise = new AnimationClip("Rise", 1.5f)
            .Scale("Rising", (0, default), (0.85f, default), (1.25f, new(1.05f)), (1.5f, Vector3.One))
            .Move("Rising", (0, new(0, 50, 0)), (0.85f, new(0, 50, 0)), (1.3f, default))
            .Scale("Item title", (0, default), (1.2f, default), (1.5f, Vector3.One))
            .Scale("Item name", (0, default), (1.2f, default), (1.5f, Vector3.One))
            .Scale("Item description", (0, default), (1.2f, default), (1.5f, Vector3.One));
        var controller = new AnimatorController("Chest page");
        controller.AddLayer("Page").State("ChestUIAnimation", rise);
        return controller;
    }

    private static UISpecialReveal BuildSpecial(SceneObject layer)
    {
        var page = layer.AddRect(Special.Name).Fill();
        page.Active = false;
        // The page covers the screen, so it must let presses through to the game while the band is
        // shown.
        page.Add(new CanvasGroup { BlocksHits = false });
        var band = page.AddRect<Image>("Band");
        band.Color = Style.Panel;
        // The band lies between the plates at the top, with an alarm below them, and the thing. It is no higher than
        // its text.
        band.At(Corner.C, 0, 346, 860, 0, Corner.T);
        band.SceneObject.Add(new HorizontalLayout { Spacing = new(36), Alignment = new(0.5f), Padding = new(0, 0, 5, 5) });
        // The band starts with a height of 0 and gets it from its contents, while the width stays
        // 860. Its pivot is at the top, so it grows downwards from 346.
        band.SceneObject.Add<FitToContent>().Width = false;
        var (above, below) = (band.SceneObject.AddLine().AlongTop(3), band.SceneObject.AddLine().AlongBottom(3));
        // Without this, the row would line up both edge lines beside the icon and the text.
        above.SceneObject.Add<LayoutElement>().IsIgnored = true;
        below.SceneObject.Add<LayoutElement>().IsIgnored = true;
        var icon = band.SceneObject.AddIcon(null, Style.Lamp).Sized(84, 84);
        var words = band.SceneObject.AddColumn("Text", 0);
        words.Alignment = new(0, 0.5f);
        var title = words.SceneObject.AddName("{{Title}}", Style.Normal, Style.Lamp);
        var text = words.SceneObject.AddName("{{Text}}", Style.Large);
        var note = words.SceneObject.AddText("{{Note}}", Style.Small);
        // The accents are the parts beside the main text that can take the happy or the sad
        // colour. The animator goes on the page because its clip names the band, a child of the
        // page.
        return page.Add(new UISpecialReveal
        {
            DynamicText = new(title, text, note), Note = note, Accents = [above, below, icon, title], HappyColor = Style.Lamp, SadColor = Style.Red,
            Icon = icon, Band = band.SceneObject, BeginSound = Style.FindSound("lit"), Animator = page.Add(new Animator { Controller = Unroll() }),
        });
    }

    private static AnimatorController Unroll()
    {
        var controller = new AnimatorController("Band").Add("Begin", ParameterKind.Trigger);
        var layer = controller.AddLayer("Band");
        // Rest has no clip, so it leaves the band's scale alone. The trigger Begin leads to Unroll
        // from any state without a blend: the height goes from 0 to 1.06 at 0.2 and back to 1 at
        // 0.3, while the width stays at 1.
        layer.State("Rest");
        layer.ChangeFromAny(layer.State("Unroll",
            new AnimationClip("Unroll", 0.3f).Scale("Band", (0, new(1, 0, 1)), (0.2f, new(1, 1.06f, 1)), (0.3f, Vector3.One))), 0).When("Begin");
        return controller;
    }
}
