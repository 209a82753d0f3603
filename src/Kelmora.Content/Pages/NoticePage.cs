using Kelmora.Content.Look;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Hud;

namespace Kelmora.Content.Pages;

/// <summary>Notices that come in at the top and disappear by themselves. The land can still be used.</summary>
internal static class NoticePage
{
    public static readonly Page<DLG_InfoPanel> Item = new("Item info box", parent => Build(parent, "Item info box", 624, 88, 64));
    public static readonly Page<DLG_InfoPanel> Tiny = new("Tiny info box", parent => Build(parent, "Tiny info box", 590, 88, 56));

    /// <summary>Makes notices wait for conversations and dialogs.</summary>
    private static readonly BusyReference Importance = new() { Name = "Notice", Importance = Busy.Id_Achievement };

    private static DLG_InfoPanel Build(SceneObject parent, string name, float width, float height, float icon)
    {
        var slide = parent.AddSliding(name, Corner.T, 0, width, height, out var panel);
        slide.Active = false;
        // The panel is opaque, so that nothing below can be read through it.
        panel.Color = Style.Solid;
        var box = panel.SceneObject;
        var gap = (height - icon) / 2;
        var notice = new DLG_InfoPanel
        {
            Busy = Importance, UseDim = false, Animation = DialogBox.Animations.SlideInOut, Sound_Show = Style.FindSound("open"),
            Icon = box.AddIcon(Icons.Info, Style.Lamp).At(Corner.L, gap, 0, icon, icon),
        };
        var left = icon + 2 * gap;
        var title = box.AddName("{{Title}}", Style.Normal).AlongTop(height / 2 - 10, left, 16, 10);
        var text = box.AddNote("{{Description}}").Fill(left, 8, 16, height / 2 + 2);
        text.SmallestSize = 18;
        notice.DynamicText = new(title, text);
        return slide.Add(notice);
    }
}
