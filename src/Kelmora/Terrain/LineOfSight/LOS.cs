namespace Kelmora.Terrain;

/// <summary>
/// The whole numbers behind the fog of war: cells, places in twentieths of a metre, and directions. Nothing here
/// keeps state, and every device gets the same results.
/// </summary>
public static partial class LOS;
