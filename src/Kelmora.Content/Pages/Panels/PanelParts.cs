using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Content.Pages;

/// <summary>What several panels of the <see cref="CommandPage"/> have in common.</summary>
internal static class PanelParts
{
    public const float TitleHeight = 64;

    /// <summary>The line above a list.</summary>
    public static Text AddPanelTitle(this SceneObject box, string title) => box.AddName(title).At(Corner.TL, Style.Margin, 0, 1100, TitleHeight);

    /// <summary>The sign of a single thing, on a ground of its own.</summary>
    public static Image AddPicture(this SceneObject box, float top) =>
        box.AddWell("Picture").At(Corner.TL, Style.Margin, top, 120, 120).SceneObject.AddIcon(null).At(Corner.C, 0, 0, 80, 80);

    /// <summary>For tabs within a panel, that change places without moving it.</summary>
    public static SceneObject AddInnerTabs(this SceneObject box)
    {
        var tabs = box.AddRect("Tabs").Fill();
        tabs.Add(new GUITabManager { AutoDisable = false, BackAction = GUIManager.BackActions.None, OffsetOpen = default, OffsetSlide = default });
        return tabs;
    }
}
