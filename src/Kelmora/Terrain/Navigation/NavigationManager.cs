/*
 * Copies the terrain's navigation cells into a texture, one pixel for each cell, and hands it to
 * shaders as a global. Initialise has to come first, as it sets the terrain, the size and the
 * texture together. After that OnFrame has the terrain update its map, and redraws the whole
 * picture only when the map's version differs from the one drawn last.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>Gives shaders a picture of where the ground is blocked, and how far each place is from there.</summary>
public sealed class NavigationManager : Component
{
    private static readonly PropertyId NavTextureId = "_NavTexture";

    private int _versionCache;

    /// <summary>Width and height in cells.</summary>
    public Int2 Size { get; private set; }

    public HTerrainSystem? Terrain { get; private set; }

    /// <summary>A pixel for each cell: blue is the distance to the nearest obstacle, alpha is 0 on one.</summary>
    public Texture? NavDistances { get; private set; }

    public void Initialise(HTerrainSystem terrain)
    {
        Terrain = terrain;
        Size = terrain.Size;
        NavDistances?.Destroy();
        NavDistances = new(Size.X, Size.Y, mipmaps: true, name: "Navigation") { Filter = TextureFilter.Point };
        _versionCache = 0;
        ShaderGlobals.SetTexture(NavTextureId, NavDistances);
    }

    public static int ToIndex(PointH point, Int2 size) => point.PackedX + point.PackedY * size.X;
    public static int ToIndex(int x, int y, Int2 size) => x + y * size.X;
    /// <summary>
    /// Undoes ToIndex: with a width of 10, index 23 becomes column 3, row 2. A width of 0 is caught
    /// first, since dividing by it would throw.
    /// </summary>
    public static PointH FromIndex(int index, Int2 size) => size.X == 0 ? new(index, 0) : new(index % size.X, index / size.X);
    /// <summary>
    /// As unsigned numbers, negative coordinates become huge, so one comparison checks both ends.
    /// </summary>
    public static bool IsInBounds(PointH point, Int2 size) => (uint)point.PackedX < (uint)size.X && (uint)point.PackedY < (uint)size.Y;

    protected override void OnFrame()
    {
        // Pixels and cells share one index, so a map of another size is not drawn.
        if (!Terrain.IsAlive() || Terrain.NavMap is not { IsCreated: true } ways || ways.Size != Size)
            return;
        Terrain.UpdateNav();
        if (ways.Version == _versionCache)
            return;
        _versionCache = ways.Version;
        var pixels = NavDistances!.Edit<Color32>();
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = PixelOf(ways.Cells[i]);
    }

    protected override void OnDestroy()
    {
        if (NavDistances is null)
            return;
        NavDistances.Destroy();
        ShaderGlobals.SetTexture(NavTextureId, null);
    }

    private static Color32 PixelOf(HTerrainSystem.NavData.Cell cell) =>
        new(127, 127, (byte)(cell.Distance * 255 / HTerrainSystem.NavData.MaxDistance), cell.IsObstacle ? (byte)0 : (byte)255);
}
