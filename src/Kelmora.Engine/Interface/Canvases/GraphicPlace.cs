namespace Kelmora.Engine.Interface;

/// <summary>Where a graphic's vertices lie in its canvas, and from what they were computed.</summary>
internal struct GraphicPlace
{
    public CanvasPage? Page;

    /// <summary>The page's last build that it took part in. Missing one, it may have lost its room to others.</summary>
    public int Build;

    public int Start;
    public int Room;
    public int PlacementVersion;
    public Color Tint;
    public Vector2 Min;
    public Vector2 Max;

    /// <summary>The mesh was filled or written into since.</summary>
    public bool IsWritten;
}
