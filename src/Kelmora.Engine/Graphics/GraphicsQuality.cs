namespace Kelmora.Engine.Graphics;

/// <summary>How much the card is asked to do, in levels from the plainest to the finest.</summary>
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

    /// <summary>Side of the sun's shadow map in pixels; 0 is without shadows.</summary>
    public static int ShadowMapSize { get; set; } = 2048;

    /// <summary>How many samples smooth the edges of shapes on the screen.</summary>
    public static int Samples { get; set; } = 4;

    /// <summary>Below 1 the world is drawn with fewer pixels than the interface over it: most of a weak machine's time goes to the ground's.</summary>
    public static float WorldScale { get; set; } = 1;

    /// <summary>Above 1, small far things stay in view for longer.</summary>
    public static float DetailBias { get; set; } = 1;

    public static string NameOf(int level) => Levels[level].Name;
}
