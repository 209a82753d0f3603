namespace Kelmora.Zombies;

/// <summary>Walks the ground cells within a range of a point, row by row.</summary>
public struct CellInterator
{
    private const float HalfCell = ZMapSystem.CellSize / 2f;

    public Vector2 Position;
    public float Range;

    /// <summary>The first cell of the range; <see cref="Max"/> is the last. Both are included.</summary>
    public Int2 Min;

    public Int2 Max;
    public Int2 Current;

    /// <summary>
    /// The squared distance from the point to the present cell, as a share of the squared range; -1 before the first step.
    /// </summary>
    public float Distance2;

    /// <summary>The way from the point to the middle of the present cell.</summary>
    public Vector2 Delta;

    public CellInterator(Vector2 position, float range)
    {
        Position = position;
        Range = range;
        Min = ZMapSystem.WorldToCell(position - new Vector2(range));
        Max = ZMapSystem.WorldToCell(position + new Vector2(range));
        Restart();
    }

    public CellInterator(Vector3 position, float range) : this(new Vector2(position.X, position.Z), range) { }

    public readonly bool RequireNext => Distance2 == -1;

    /// <summary>Leaves out the cells beyond a rectangle, and starts over.</summary>
    public void RestrictMinMax(Int2 min, Int2 max)
    {
        Min = new Int2(Math.Max(Min.X, min.X), Math.Max(Min.Y, min.Y));
        Max = new Int2(Math.Min(Max.X, max.X), Math.Min(Max.Y, max.Y));
        Restart();
    }

    public bool MoveNext()
    {
        while (true)
        {
            Current = new Int2(Current.X + 1, Current.Y);
            if (Current.X > Max.X)
                Current = new Int2(Min.X, Current.Y + 1);
            if (Current.Y > Max.Y || Min.X > Max.X)
                return false;
            Delta = new Vector2(Current.X + 0.5f, Current.Y + 0.5f) * ZMapSystem.CellSize - Position;
            var outside = Vector2.Max(Vector2.Abs(Delta) - new Vector2(HalfCell), default);
            Distance2 = outside.LengthSquared() / (Range * Range);
            if (Distance2 < 1)
                return true;
        }
    }

    private void Restart()
    {
        Current = new Int2(Min.X - 1, Min.Y);
        Distance2 = -1;
        Delta = default;
    }
}
