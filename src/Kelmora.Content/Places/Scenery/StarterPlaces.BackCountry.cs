using Kelmora.Content.Models;
using Kelmora.Rendering;
using Kelmora.Terrain;

namespace Kelmora.Content.Places;

// The things in the south of the land: the wreck of a plane, an abandoned camp, wind wheels, a hut.
internal sealed partial class StarterPlaces
{
    private static readonly Vector2[] WindWheels = [new(38, 58), new(72, 30), new(286, 52), new(308, 44), new(334.5f, 50.5f)];

    /// <summary>
    /// The parts of the plane besides the hull: the tail, the wing that is still attached, and the one that isn't.
    /// </summary>
    private static readonly (Vector3 Place, Vector3 Size, float Yaw)[] PlaneParts =
        [(new(2.4f, 1, -6.8f), new(2.4f, 2, 6.5f), -14), (new(-5, 1, 1.6f), new(8.5f, 2, 2.2f), 0), (new(7, 1, 0.5f), new(7.5f, 2, 2.1f), 64)];

    private static readonly Vector2 StoneCircle = new(42, 31);

    /// <summary>The places where the back country is built later. No tree may stand there.</summary>
    private static readonly (Vector2 Place, float Radius)[] BackCountry =
        [(new(152, 62), 14), (new(46, 46), 6), (new(56, 42), 6), (new(66, 56), 6), (new(246, 34), 6), (new(232, 46), 11),
            .. Array.ConvertAll(WindWheels, static place => (place, 5f))];

    /// <summary>
    /// Builds the back country. It is far from where the game begins, so this happens when the view first comes near.
    /// </summary>
    public IEnumerable<object?> BuildBackCountry()
    {
        var plane = Claim(Ruins.Plane(), new(152, 62), 35, 14);
        plane.Transform.LocalScale = new Vector3(1.3f);
        // Soldiers search between the parts of the plane, so each of them is blocked separately.
        var hull = plane.Get<NavObstacle>()!;
        hull.Centre = new(0, 1, 3.5f);
        hull.Size = new(2.8f, 2, 10);
        foreach (var (place, size, yaw) in PlaneParts)
            plane.Joint("Part", place, yaw).Add(new NavObstacle { Size = size, StopsZombies = true });
        yield return null;

        var (mast, wheel) = (Machines.WindMast(), Machines.WindWheel());
        foreach (var place in WindWheels)
        {
            var axis = new SceneObject("Axis", Claim(mast, place, 150 + Spread(16), 5));
            axis.Transform.LocalPosition = new(0, 8.5f, 0.9f);
            axis.Transform.LocalRotation = Turn.Euler(90, 0, 0);
            Put(axis, wheel, default, _random.NextSingle() * 120).Add(new SpinOnAxis { Axis = SpinOnAxis.Axes.Y, Speed = 30 + Spread(30) });
        }

        yield return null;

        // There are so few stones that a soldier can walk out between any two of them. One is missing.
        const int stones = 7;
        for (var i = 0; i < stones; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / stones);
            var stone = Landmarks.StandingStone(40 + i % 3);
            if (i != 3)
                Claim(stone, StoneCircle + new Vector2(sin, cos) * 6, i * 360f / stones, 1);
        }

        ClaimWall(Ruins.House(3), new(246, 34), 215, 6);
        var middle = new Vector2(232, 46);
        ClaimWall(Leftovers.Container(Palette.Grass), middle + new Vector2(-6, 4), 20, 4);
        var tent = Leftovers.Tent();
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.9f + 0.5f);
            Claim(tent, middle + new Vector2(sin, -cos) * 7, i * -50 + 150, 3);
            Stand(_sandbags, middle + new Vector2(sin, -cos) * 12, i * -50 + 170);
        }
        var fire = middle + new Vector2(-1.5f, -2);
        Stand(Leftovers.FirePlace(), fire, 0);
        var log = Leftovers.Log();
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.5f + 0.4f);
            Stand(log, fire + new Vector2(sin, cos) * 3.2f, (i * 1.5f + 0.4f) * Scalar.ToDegrees);
        }
        Stand(_crate, middle + new Vector2(3.6f, -2), 30);
        Stand(_fuel, middle + new Vector2(2.2f, 0.4f), 0);
    }
}
