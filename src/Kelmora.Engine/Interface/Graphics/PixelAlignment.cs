namespace Kelmora.Engine.Interface;

/// <summary>What of an upright graphic is moved to the nearest pixel, so that it is sharp.</summary>
internal enum PixelAlignment
{
    None,

    /// <summary>The upper left corner of its rectangle, with everything else.</summary>
    Corner,

    /// <summary>Every vertex by itself.</summary>
    Vertices,
}
