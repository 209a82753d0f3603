namespace Kelmora.Engine.Graphics;

/// <summary>How finely the game is drawn, in levels from the plainest to the finest.</summary>
public static class GraphicsQuality
{
    private static readonly (string Name, int ShadowMapSize, int Samples, float WorldScale)[] Levels =
    [
        ("Lowest", 0, 1, 0.7f),
        ("Low", 1024, 1, 0.7f),
        ("Medium", 1536, 2, 1),
        ("High", 2048, 4, 1),
        ("Highest", 4096, 4, 1),
    ];

    public static int LevelCount => Levels.Length;

    public static int Level
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, Levels.Length - 1);
            (_, ShadowMapSize, Samples, WorldScale) = Levels[field];
        }
    } = 3;

    /// <summary>The width and height of the sun's shadow map in pixels; 0 for no shadows.</summary>
    public static int ShadowMapSize { get; set; } = 2048;

    /// <summary>
    /// The number of samples per pixel, which smooth the edges of shapes on the screen; 1 for no smoothing.
    /// </summary>
    public static int Samples { get; set; } = 4;

    /// <summary>
    /// The size of the world's picture as a share of the screen's. Below 1, the world has fewer pixels than the
    /// interface over it, which saves most on weak machines.
    /// </summary>
    public static float WorldScale { get; set; } = 1;

    /// <summary>Above 1, small objects are drawn up to a greater distance.</summary>
    public static float DetailBias { get; set; } = 1;

    public static string NameOf(int level) => Levels[level].Name;
}
