using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Input;

// Shows the cells around the preview, coloured by what is in them.
public partial class PlacementManager
{
    /// <summary>The number of cells along one side of the grid that is shown.</summary>
    public const int GridSize = 16;

    private const float FadeRate = 20;
    private const byte Opaque = 255;
    private const byte Faint = 64;
    private const int FaintDistance = 4;

    private static readonly PropertyId MainTexture = "_MainTex";
    private static readonly PropertyId MainColor = "_Color";

    /// <summary>
    /// The square that shows the grid. The first pixel of its texture is 8 cells beyond the middle on both axes, and
    /// the others follow backwards.
    /// </summary>
    public MeshRenderer? GridDisplay;

    public Color32 InvalidColor = new(128, 128, 32, 255);
    public Color32 OccupiedColor = new(255, 32, 32, 255);
    public Color32 OverlappedColor = new(255, 32, 32, 255);
    public Color32 ValidColor = new(32, 255, 32, 255);
    public Color32 VacantColor = new(127, 127, 127, 255);

    private readonly Color32[] _pixels = new Color32[GridSize * GridSize];
    private Texture? _cellsTexture;
    private Material? _cellsMaterial;
    private float _gridAlpha;

    partial void UpdateGrid()
    {
        var area = _placement.Container.Value;
        if (!GridDisplay.IsAlive() || _cellsTexture is null && area is null)
            return;
        if (_cellsTexture is null)
        {
            _cellsTexture = new Texture(GridSize, GridSize, name: "Cells") { Filter = TextureFilter.Point, Wrap = TextureWrap.Clamp };
            _cellsMaterial = new Material(GridDisplay.Materials[0]!);
            _cellsMaterial.SetTexture(MainTexture, _cellsTexture);
            GridDisplay.Materials = [_cellsMaterial];
        }
        var step = Clock.FrameTime * FadeRate;
        _gridAlpha += Math.Clamp((area is null ? 0 : 1) - _gridAlpha, -step, step);
        GridDisplay.SceneObject.Active = _gridAlpha > 0;
        if (_gridAlpha <= 0)
            return;
        _cellsMaterial!.SetColor(MainColor, Color.White.WithAlpha(_gridAlpha));
        if (area is not null && SelectedType is { } type)
            ShowCells(area, type);
    }

    private void ShowCells(BaseBuildArea area, EBuilding type)
    {
        var local = area.Transform.PointToLocal(_placement.Position.Value);
        var orientation = _placement.Orientation.Value;
        var rect = area.GetBuildingRect(type, local.XZ(), orientation, out var offset);
        var centre = BaseBuildArea.LocalToGrid(local - offset.Y(0));
        for (var row = 0; row < GridSize; row++)
            for (var column = 0; column < GridSize; column++)
            {
                var cell = new Int2(centre.X + GridSize / 2 - column, centre.Y + GridSize / 2 - row);
                _pixels[column + row * GridSize] = GetCellColor(area.FindCell(cell.X, cell.Y), cell, rect, type, orientation);
            }
        _cellsTexture!.SetPixels<Color32>(_pixels);

        var place = area.Transform.PointToWorld(BaseBuildArea.GridToLocal(centre));
        GridDisplay!.Transform.Position = place with { Y = _placement.Position.Value.Y };
        GridDisplay.Transform.Rotation = area.Transform.Rotation;
    }

    private Color32 GetCellColor(BaseBuildArea.Cell state, Int2 cell, RectInt rect, EBuilding type, int orientation)
    {
        var distance = Beyond(cell.X, rect.XMin, rect.XMax) + Beyond(cell.Y, rect.YMin, rect.YMax);
        var isFoot = distance == 0 && type.Type?.GetCell(ToFootprint(cell, rect, orientation)) != false;
        var color = isFoot
            ? state.IsEmpty ? ValidColor : OverlappedColor
            : state.IsOccupied ? OccupiedColor : state.IsEmpty ? VacantColor : InvalidColor;
        var level = distance < FaintDistance ? Opaque : distance == FaintDistance ? Faint : 0;
        return color with { A = (byte)(color.A * level / 255) };

        static int Beyond(int value, int min, int max) => value < min ? min - value : value >= max ? value - max + 1 : 0;
    }

    private static PointH ToFootprint(Int2 cell, RectInt rect, int orientation)
    {
        var within = BaseBuildArea.ApplyRotation(new Int2(cell.X - rect.XMin, cell.Y - rect.YMin), new Int2(rect.Width, rect.Height), orientation);
        return new PointH(within.X, within.Y);
    }
}
