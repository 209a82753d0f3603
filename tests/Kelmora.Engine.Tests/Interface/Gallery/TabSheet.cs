/*
 * Builds a gallery sheet with a masked frame at the foot of the screen, three tabs inside it and a
 * row of buttons above it. The loop makes the tabs, gives them their list and button, and hands
 * them to the GUITabManagerDraggable. A button toggles its own tab, the close button calls
 * RevertToEntry, and the added Opener goes to the first tab.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Gui;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>A frame at the foot of the screen with tabs of different heights, which is pulled by its buttons.</summary>
internal static class TabSheet
{
    /// <summary>
    /// The mask in Build is 416 high, so the two tall tabs can fill it, while Bases leaves 120 of
    /// it free.
    /// </summary>
    private static readonly (string Name, float Height, Sprite Icon)[] Tabs =
        [("Missions", 416, Icons.Mission), ("Bases", 296, Icons.Base), ("Journals", 416, Icons.Journal)];

    public static void Build(SceneObject page)
    {
        var holder = page.AddRect("Holder").At(Corner.B, 0, -24, 1030, 700);
        var buttons = holder.AddRow("Buttons").At(Corner.B, 0, 430, 880, 88).SceneObject;
        var mask = holder.AddRect<RectMask>("Frame").At(Corner.B, 0, 0, 1030, 416);
        var frame = mask.SceneObject;
        var ground = frame.AddPanel("Ground", Style.Solid).Fill(bottom: 24);
        var title = ground.SceneObject.AddName("").AlongTop(64, 24, 100);
        title.RectTransform.WithPivot(new(0.5f));
        var manager = frame.Add(new GUITabManagerDraggable { AutoDisable = false, TXT_Title = title });
        foreach (var (name, height, icon) in Tabs)
        {
            var tab = frame.AddRect($"TAB_{name}").At(Corner.B, 0, 0, 1030, height).Add<UITab>();
            tab.SceneObject.Active = false;
            var list = tab.SceneObject.AddList<ScrollRectQ, VerticalLayout>("List").Fill(12, 36, 12, 64);
            // Eight rows of 88 need 704, more than the frame holds, so their list has to scroll;
            // two rows need 176.
            for (var i = 0; i < (name == "Bases" ? 2 : 8); i++)
            {
                var row = list.Content!.SceneObject.AddCard($"{name} {i}").Sized(-1, 88).SceneObject;
                row.AddIcon(icon).At(Corner.L, 18, 0, 48, 48);
                row.AddName($"{name} {i + 1}").Fill(84);
            }
            tab.TabConfig.ScrollRect = list;
            tab.TabConfig.Button = buttons.AddButton($"<icon={icon.Name}> {name}").Sized(288, 88);
            tab.TabConfig.Button.Clicked += tab.ToggleSelf;
            manager.Tabs.Add(tab);
        }
        frame.AddClose().Clicked += manager.RevertToEntry;
        // Has to follow the loop, because Tabs[0] is read here, when the delegate is made, and not
        // when the sheet opens.
        page.Add(new DialogSheet.Opener { Open = manager.Tabs[0].NavigateToSelf });
    }
}
