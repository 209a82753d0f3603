namespace Kelmora.Engine.Interface;

public enum ImageKind
{
    /// <summary>Stretched over the rectangle.</summary>
    Plain,

    /// <summary>The sprite's borders keep their width, only the middle is stretched.</summary>
    NineSlice,

    /// <summary>The sprite's own outline in place of a rectangle.</summary>
    Outline,
}
