namespace Kelmora.Engine.Interface;

public enum ImageKind
{
    /// <summary>The whole sprite is stretched over the rectangle.</summary>
    Plain,

    /// <summary>The sprite's borders keep their width, and only its middle is stretched.</summary>
    NineSlice,

    /// <summary>The sprite has the shape of its own outline, not that of a rectangle.</summary>
    Outline,
}
