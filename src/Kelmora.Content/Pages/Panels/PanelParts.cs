using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>The common parts of the panels of the <see cref="CommandPage"/>.</summary>
internal static class PanelParts
{
    public const float TitleHeight = 64;

    /// <summary>Adds the line above a list.</summary>
    public static Text AddPanelTitle(this SceneObject box, string title) => box.AddName(title).At(Corner.TL, Style.Margin, 0, 1100, TitleHeight);

    /// <summary>Adds the icon of a single thing, on a background of its own.</summary>
    public static Image AddPicture(this SceneObject box, float top) =>
        box.AddWell("Picture").At(Corner.TL, Style.Margin, top, 120, 120).SceneObject.AddIcon(null).At(Corner.C, 0, 0, 80, 80);

    /// <summary>Adds a frame for tabs within a panel. The panel doesn't move when they change.</summary>
    public static SceneObject AddInnerTabs(this SceneObject box)
    {
        var tabs = box.AddRect("Tabs").Fill();
        tabs.Add(new GUITabManager { AutoDisable = false, BackAction = GUIManager.BackActions.None, OffsetOpen = default, OffsetSlide = default });
        return tabs;
    }
}
