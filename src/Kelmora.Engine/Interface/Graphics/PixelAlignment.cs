namespace Kelmora.Engine.Interface;

/// <summary>Which points of a graphic are moved to the nearest pixel to make it sharp, if it isn't turned.</summary>
internal enum PixelAlignment
{
    None,

    /// <summary>The upper left corner of the rectangle; everything else moves with it.</summary>
    Corner,

    /// <summary>Every vertex on its own.</summary>
    Vertices,
}
