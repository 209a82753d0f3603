namespace Kelmora.Content.Lands;

/// <summary>A short description of a land, in world units on the ground. <see cref="LandMaker"/> makes the terrain.</summary>
public sealed record LandPlan
{
    /// <summary>Width and height in cells.</summary>
    public required Int2 Size { get; init; }

    public required int Scale { get; init; }

    /// <summary>The line of the coast. The sea lies to its left, going from the first point to the last.</summary>
    public required Vector2[] Coast { get; init; }

    public required Hill[] Hills { get; init; }
    public required Cliff[] Cliffs { get; init; }
    public required Pad[] Pads { get; init; }
    /// <summary>Level ground without a floor, for things that have to stand upright.</summary>
    public Pad[] Terraces { get; init; } = [];

    public required Road[] Roads { get; init; }

    /// <summary>Roads that were worn by feet and wheels, and follow every bump of the land.</summary>
    public Road[] Tracks { get; init; } = [];
    public Pond[] Ponds { get; init; } = [];
    public Field[] Fields { get; init; } = [];

    /// <summary>Patches of the land where something other than plain grass grows.</summary>
    public Bare[] Floors { get; init; } = [];

    /// <summary>Patches without any grass, because it would come up through floors.</summary>
    public Bare[] Bares { get; init; } = [];

    /// <summary>A round hill, flat on top when its crown is wide.</summary>
    public readonly record struct Hill(Vector2 Place, float Radius, float Height, float Crown = 0);

    /// <summary>A step in the land: up to the left of the line, sinking back behind it and toward both ends.</summary>
    public readonly record struct Cliff(float Height, float Depth, Vector2[] Line);

    /// <summary>Level ground for a base.</summary>
    public readonly record struct Pad(Vector2 Place, float Radius, float Height);

    public readonly record struct Road(float Width, Vector2[] Line);

    /// <summary>A hole down to the water.</summary>
    public readonly record struct Pond(Vector2 Place, float Radius);

    /// <summary>Slopes in which rain has worn gullies.</summary>
    public Slope[] Slopes { get; init; } = [];

    /// <summary>A round patch of another kind of ground, usually dirt.</summary>
    public readonly record struct Bare(Vector2 Place, float Radius, int Kind = GroundKind.Dirt);

    public readonly record struct Slope(Vector2 Place, float Radius);

    /// <summary>Ploughed ground between corners that run clockwise.</summary>
    public readonly record struct Field(Vector2[] Corners)
    {
        public (Vector2 Min, Vector2 Max) Bounds
        {
            get
            {
                var (min, max) = (Corners[0], Corners[0]);
                foreach (var corner in Corners)
                    (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
                return (min, max);
            }
        }
    }
}
