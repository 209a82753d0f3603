using Kelmora.Mathematics;

namespace Kelmora.Zombies;

/// <summary>
/// What draws the horde at each place: a small pull for each ground cell, in two bytes. Many small pulls add up and fade
/// smoothly, because each is rounded up or down at random.
/// </summary>
public sealed partial class ZombieInfluenceMaps
{
    /// <summary>The pull, in metres, that one step of the stored bytes stands for.</summary>
    public const float Unit = 1 / 16f;

    private const float PushBack = 10;
    private const uint SeedFactor = 1234667;

    private NativeArray<Point2B> _lure;
    private uint _random;

    /// <summary>Width and height in cells.</summary>
    public Int2 Size { get; private set; }

    public NativeArray<Point2B> Lure => _lure;

    public bool IsCreated => _lure.IsCreated;

    public void Allocate(Int2 size)
    {
        Size = size;
        _lure.Allocate(size.X * size.Y);
    }

    public void SafeDispose() => _lure.SafeDispose();

    public int CellToInfluenceMapId(Int2 cell) => CellToInfluenceMapId(cell, Size);

    public static int CellToInfluenceMapId(Int2 cell, Int2 size) => cell.Y * size.X + cell.X;

    /// <summary>The pull at a place on the ground. Beyond the map it leads back into it.</summary>
    public Vector2 GetLureDelta(Vector2 position)
    {
        var cell = ZMapSystem.WorldToCell(position);
        if (!IsCreated)
            return default;
        if (cell.X < 0)
            return new Vector2(PushBack, 0);
        if (cell.Y < 0)
            return new Vector2(0, PushBack);
        if (cell.X >= Size.X)
            return new Vector2(-PushBack, 0);
        if (cell.Y >= Size.Y)
            return new Vector2(0, -PushBack);
        return (Vector2)_lure[CellToInfluenceMapId(cell)] * Unit;
    }

    /// <summary>Draws the horde toward a point, and pushes it one way.</summary>
    /// <param name="bias">The push, the same in the whole circle.</param>
    public void AppendLure(Vector3 position, Vector2 bias, float toCenter, float range)
    {
        if (!IsCreated)
            return;
        var luck = NextLuck();
        var cells = new CellInterator(position, range);
        cells.RestrictMinMax(default, new Int2(Size.X - 1, Size.Y - 1));
        while (cells.MoveNext())
        {
            var weight = 1 - MathF.Sqrt(cells.Distance2);
            var away = cells.Delta.LengthSquared() > 0 ? cells.Delta / cells.Delta.Length() : default;
            Add(CellToInfluenceMapId(cells.Current), weight * weight * (bias - toCenter * away), luck);
        }
    }

    private uint NextLuck() => RandomSequence.Step(unchecked(++_random * SeedFactor));

    private void Add(int cell, Vector2 pull, uint luck)
    {
        var whole = DitherValue(pull, luck);
        var old = (Int2)_lure[cell];
        _lure[cell] = Point2B.FromInt(new Int2(old.X + whole.X, old.Y + whole.Y));
    }

    /// <summary>Rounds to whole numbers, away from zero as often as the fraction says.</summary>
    public static Int2 DitherValue(Vector2 value, uint luck)
    {
        var fraction = RandomSequence.ToFraction(luck);
        return new Int2(Dither(value.X), Dither(value.Y));

        int Dither(float part) => float.IsNaN(part) ? 0 : (int)(part + Math.Sign(part) * fraction);
    }
}
