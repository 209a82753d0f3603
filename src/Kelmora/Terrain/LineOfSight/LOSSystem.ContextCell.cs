namespace Kelmora.Terrain;

public partial class LOSSystem
{
    /// <summary>How much of a cell one side sees now, and whether it ever saw it.</summary>
    public record struct ContextCell(byte Visibility, byte Discovered)
    {
        public static readonly ContextCell Visible = new(255, 255);
        public static readonly ContextCell Revealed = new(0, 255);
        public static readonly ContextCell Hidden = default;

        public readonly bool IsDiscovered => Discovered >= 128;
    }
}
