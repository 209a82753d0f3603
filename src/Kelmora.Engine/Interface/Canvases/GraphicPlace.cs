namespace Kelmora.Engine.Interface;

/// <summary>
/// Where the vertices of a graphic are in its canvas's mesh, and the values from which they were computed.
/// </summary>
internal struct GraphicPlace
{
    public CanvasPage? Page;

    /// <summary>
    /// The number of the canvas's last build in which the graphic took part. If it missed one, its vertices may have
    /// been overwritten.
    /// </summary>
    public int Build;

    public int Start;
    public int Room;
    public int PlacementVersion;
    public Color Tint;
    public Vector2 Min;
    public Vector2 Max;

    /// <summary>True when the graphic's mesh has changed since its vertices were computed.</summary>
    public bool IsWritten;
}
