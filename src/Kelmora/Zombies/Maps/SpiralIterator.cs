namespace Kelmora.Zombies;

/// <summary>Walks cells outward from a centre, ring by ring, without end.</summary>
public struct SpiralIterator
{
    public Int2 Centre;

    /// <summary>Steps taken on the present leg; -1 before the first step.</summary>
    public int Iterator;

    public int Leg;
    public Int2 Direction;
    public Int2 Current;

    public SpiralIterator(Int2 centre)
    {
        Centre = Current = centre;
        Iterator = -1;
        Leg = 0;
        Direction = new Int2(1, 1);
    }

    /// <param name="position">In cells.</param>
    public SpiralIterator(Vector2 position) : this(new Int2((int)MathF.Floor(position.X), (int)MathF.Floor(position.Y))) { }

    /// <summary>The number of the present ring, from 1 on. It counts up before a ring is complete.</summary>
    public readonly int Distance => Leg / 4 + 1;

    /// <summary>How many cells the present one lies out from the centre.</summary>
    public readonly int Ring => Math.Max(Math.Abs(Current.X - Centre.X), Math.Abs(Current.Y - Centre.Y));

    public bool MoveNext()
    {
        if (Iterator == -1)
        {
            Iterator = 0;
            return true;
        }
        Current = (Leg % 4) switch
        {
            0 => new Int2(Current.X + Direction.X, Current.Y),
            1 => new Int2(Current.X, Current.Y + Direction.Y),
            2 => new Int2(Current.X - Direction.X, Current.Y),
            _ => new Int2(Current.X, Current.Y - Direction.Y),
        };
        if (++Iterator > Leg / 2)
        {
            Leg++;
            Iterator = 0;
        }
        return true;
    }

    public void Reset()
    {
        Current = Centre;
        Iterator = 0;
        Leg = 0;
    }

    /// <summary>The squared distance from a point to the present cell, both in cells.</summary>
    public readonly float GetDistanceSq(Vector2 from)
    {
        var delta = Vector2.Abs(from - new Vector2(Current.X + 0.5f, Current.Y + 0.5f)) - new Vector2(0.5f);
        return Vector2.Max(delta, default).LengthSquared();
    }
}
