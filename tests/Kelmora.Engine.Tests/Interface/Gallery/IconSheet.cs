/*
 * Makes a cell for every entry of Icons.All, so an icon added there shows up here without a
 * change.
 */
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>All icons with their names, at the size of a button's and at the smallest.</summary>
internal static class IconSheet
{
    public static void Build(SceneObject page)
    {
        var panel = page.AddPanel("All icons", Style.Solid).Fill();
        var grid = panel.SceneObject.AddRect<GridLayout>("Grid").Fill(20, 16, 20, 16);
        grid.CellSize = new(124, 112);
        grid.Alignment = new(0.5f, 0.5f);
        foreach (var icon in Icons.All)
        {
            var cell = grid.SceneObject.AddRect(icon.Name);
            // Both sizes end 68 units below the top of the cell. The large one reaches 16 right of
            // the middle and the small one starts at 24.
            cell.AddIcon(icon).At(Corner.T, -14, 8, 60, 60);
            cell.AddIcon(icon, Style.Lamp).At(Corner.T, 38, 40, 28, 28);
            cell.AddName(icon.Name, Style.Small, Style.Quiet, Corner.B).Fill(4, 8, 4);
        }
    }
}
