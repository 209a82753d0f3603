/*
 * Dresses the first road of the plan with worn paint, pylons and wrecks, then adds signs and
 * containers at fixed places. Things along the road take their position and yaw from the direction
 * of the road at that point, through RightOf and YawOf, which other parts of the class use too.
 */
using Kelmora.Content.Lands;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Places;

internal sealed partial class StarterPlaces
{
    private readonly Course[] _roads = Array.ConvertAll(StarterLand.Plan.Roads, road => new Course(road.Line));

    private void BuildRoadside()
    {
        var road = _roads[0];
        // The paint is built in land coordinates, so it is put at the origin.
        Put(_root, PaintRoad(road), default, 0);
        var pylon = Machines.Pylon();
        foreach (var (place, along) in road.Walk(34, 20))
            Stand(pylon, place + RightOf(along) * 8, YawOf(along) + 90);

        // The wrecks of cars that came from the east and got stuck.
        Mesh[] wrecks = [Machines.Wreck(31, Palette.Danger), Machines.Wreck(33, Palette.Squad), Machines.Wreck(37, Palette.Sand)];
        var n = 0;
        // Odd stops get one wreck. Even stops get three, and the shifted indices make these three
        // different models.
        foreach (var (place, along) in road.Walk(47, 32))
        {
            n++;
            Block(wrecks[n % 3], place + RightOf(along) * 1.2f, YawOf(along) + 205);
            if (n % 2 == 1)
                continue;
            Block(wrecks[(n + 1) % 3], place + along * 5.6f - RightOf(along) * 0.9f, YawOf(along) + 168);
            Block(wrecks[(n + 2) % 3], place - along * 9 + RightOf(along) * 4.6f, YawOf(along) + 320);
        }

        var sign = Leftovers.Sign();
        Stand(sign, new(137.5f, 177.5f), 0);
        Stand(sign, new(27, 158), 0);
        Stand(sign, new(311, 148), 0);
        ClaimWall(Leftovers.Container(Palette.Squad), new(164, 191), 68, 4);
        ClaimWall(Leftovers.Container(Palette.Danger), new(162, 195.5f), 95, 4);
    }

    /// <summary>Paints what is left of the line in the middle of the road.</summary>
    private Mesh PaintRoad(Course road)
    {
        const float halfWidth = 0.12f, length = 1.9f, above = 0.22f;
        var maker = new ModelMaker(21) { Variation = 0.12f, Color = Color.Lerp(Palette.Road, Palette.Sand, 0.6f) };
        // Counts skipped dashes too. In each 13 steps the test drops numbers 0 and 8, so two
        // neighbours are never both missing.
        var n = 0;
        foreach (var (place, along) in road.Walk(4.5f))
        {
            // The line is worn off here and there, but never over a long stretch.
            if (n++ * 5 % 13 < 2)
                continue;
            var side = RightOf(along) * halfWidth;
            // The ground is measured at each corner, so a dash follows slopes.
            var (a, b, c, d) = (OnGround(place - side), OnGround(place + side), OnGround(place + along * length - side),
                OnGround(place + along * length + side));
            // Both triangles run round in the same direction, so they face the same way. Keep that
            // order when changing corners.
            maker.Triangle(a, c, d).Triangle(a, d, b);
        }
        return maker.Build("Road paint");

        Vector3 OnGround(Vector2 at) => new(at.X, HeightAt(at) + above, at.Y);
    }

    /// <summary>
    /// Keeps the length of its input, so offsets are true distances only for a unit vector: (0, 1)
    /// gives (1, 0).
    /// </summary>
    private static Vector2 RightOf(Vector2 along) => new(along.Y, -along.X);

    /// <summary>
    /// X goes first because yaw counts from +Z: (0, 1) gives 0 and (1, 0) gives 90 degrees.
    /// </summary>
    private static float YawOf(Vector2 along) => MathF.Atan2(along.X, along.Y) * Scalar.ToDegrees;
}
