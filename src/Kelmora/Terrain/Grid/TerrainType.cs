namespace Kelmora.Terrain;

/// <summary>A kind of ground: an entry of a terrain's table.</summary>
public record struct TerrainType(int Id, TerrainType.Flags Type, FixedText32 Name32)
{
    /// <summary>An entry that was never set.</summary>
    public static TerrainType Invalid => new(-1, 0, default);

    public readonly bool IsValid => Name32.Length > 0;

    public readonly string Name => Name32.ToString();

    public override readonly string ToString() => $"{Id}: {Name32}";

    [Flags]
    public enum Flags : ushort
    {
        Ground = 0x0001,
        land = 0x00FF,
        water = 0x0F00,
        FlagImpassable = 0x7000,
        Cliff = 0x7002,
        River = 0x7100,
        Ocean = 0x7200,
    }
}
