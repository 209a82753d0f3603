using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>The kinds of ground with which every land is painted, as indices in its table.</summary>
public static class GroundKind
{
    public const int Base = 0;
    public const int Grass = 1;
    public const int Dirt = 2;
    public const int Sand = 3;
    public const int Rock = 4;
    public const int Road = 5;
    public const int SeaBed = 6;

    /// <summary>Long, dry grass that is never mown.</summary>
    public const int Meadow = 7;

    /// <summary>Heather and thin grass, for windy places.</summary>
    public const int Heath = 8;

    /// <summary>Needles and leaves, for the ground below trees.</summary>
    public const int Woodland = 9;

    private static readonly (string Name, TerrainType.Flags Type)[] Kinds =
    [
        ("Base", TerrainType.Flags.Ground),
        ("Grass", TerrainType.Flags.Ground),
        ("Dirt", TerrainType.Flags.Ground),
        ("Sand", TerrainType.Flags.Ground),
        ("Rock", TerrainType.Flags.Ground),
        ("Road", TerrainType.Flags.Ground),
        ("SeaBed", TerrainType.Flags.Ocean),
        ("Meadow", TerrainType.Flags.Ground),
        ("Heath", TerrainType.Flags.Ground),
        ("Woodland", TerrainType.Flags.Ground),
    ];

    public static string NameOf(int kind) => Kinds[kind].Name;

    public static TerrainType.Flags TypeOf(int kind) => Kinds[kind].Type;

    public static void Fill(HTerrainSystem.TerrainTypeData table)
    {
        for (var i = 0; i < Kinds.Length; i++)
            table.TerrainTypes[i] = new TerrainType(i, Kinds[i].Type, Kinds[i].Name);
    }
}
