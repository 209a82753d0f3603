using Kelmora.Mathematics;

namespace Kelmora.Zombies;

// Every pull fades: its fourth root shrinks by the same amount each time.
public partial class ZombieInfluenceMaps
{
    private const int ByteValues = 256;
    private const int Zero = 128;

    private readonly sbyte[] _decayed = new sbyte[ByteValues];

    /// <summary>Lets the whole map fade once. Cells with the same value fade alike.</summary>
    public void DecayLure(uint amount, uint luck)
    {
        for (var value = 0; value < ByteValues; value++)
            _decayed[value] = Decay((sbyte)(value - Zero), 0, luck, amount);
        foreach (ref var cell in _lure.AsSpan())
            if (cell != Point2B.Zero)
                cell = new Point2B(_decayed[cell.X + Zero], _decayed[cell.Y + Zero]);
    }

    public static sbyte Decay(sbyte value, sbyte target, uint luck, uint amount) =>
        (sbyte)(Decay((byte)(value + Zero), (byte)(target + Zero), luck, amount) - Zero);

    /// <param name="amount">How much the value fades; 2^14 takes away a distance of 1.</param>
    public static byte Decay(byte value, byte target, uint luck, uint amount)
    {
        var distance = (uint)Math.Abs(value - target);
        var root = XRealMath.SqrtFastI(XRealMath.SqrtFastI(distance << 24) << 16);
        if (root < amount)
            return target;
        var square = ((root - amount) * (root - amount) + (luck >> 16)) >> 16;
        var rest = (((luck >> 16) + square * square >> 16) + (luck >> 24)) >> 8;
        return (byte)(value > target ? target + rest : target - rest);
    }
}
