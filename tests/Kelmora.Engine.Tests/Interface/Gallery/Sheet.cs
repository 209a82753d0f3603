using Kelmora.Content.Look;
using Kelmora.Engine.Interface;

namespace Kelmora.Engine.Tests.Interface.Gallery;

/// <summary>A sheet of panels with headings, side by side or one below the other, as the screen has room.</summary>
internal sealed class Sheet : Component
{
    private const float Gap = 24;

    private GridLayout _grid = null!;
    private int _count;

    public static Sheet On(SceneObject page)
    {
        var sheet = page.AddRect<Sheet>("Sheet").Fill();
        sheet._grid = sheet.SceneObject.Add<GridLayout>();
        sheet._grid.Spacing = new(Gap);
        return sheet;
    }

    /// <summary>Adds a panel with a heading, and returns the room below the heading.</summary>
    public SceneObject Add(string heading)
    {
        _count++;
        var panel = SceneObject.AddPanel(heading).SceneObject;
        panel.AddName(heading, Style.Small, Style.Quiet).AlongTop(40, 24, 24, 8);
        return panel.AddRect("Body").Fill(24, 24, 24, 52);
    }

    protected override void OnEnable() => Arrange();
    protected override void OnFrame() => Arrange();

    private void Arrange()
    {
        var room = _grid.RectTransform.Size;
        var columns = Math.Min(room.X > room.Y && _count != 4 ? 3 : 2, _count);
        var rows = (_count + columns - 1) / columns;
        _grid.Columns = columns;
        _grid.CellSize = new((room.X - Gap * (columns - 1)) / columns, (room.Y - Gap * (rows - 1)) / rows);
    }
}
