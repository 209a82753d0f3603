/*
 * Works out the shape of the coast as a pure function of x and z, and turns it into two meshes,
 * ground and sea. Build walks a grid, Corner places each grid point and asks HeightAt for its
 * height, and Add picks a colour per triangle from its height, slope and distance to the road.
 * HeightAt uses fixed sine waves and no random numbers, so other code can ask for the ground at a
 * point and get the height the mesh corners were built from.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Content.Models;

/// <summary>A stretch of coast with a hill for a base and a road along it.</summary>
public sealed class Land
{
    private const float Step = 2;
    private const int Rows = 84;

    /// <summary>The flat top of the hill.</summary>
    public static readonly Vector2 Hill = new(2, 4);

    public const float HillHeight = 3.4f;

    public float HeightAt(float x, float z)
    {
        var rolling = MathF.Sin(x * 0.11f + 1) * MathF.Cos(z * 0.09f) * 1.1f + MathF.Sin(x * 0.05f - z * 0.07f) * 1.5f + MathF.Sin(x * 0.31f + z * 0.27f) * 0.25f;
        var coast = Shore(x, z);
        var height = float.Lerp(-3.5f, 1.9f + rolling, Scalar.SmoothStep(0, 1, coast));
        // Ground behind the beach climbs ever faster: z = 50 adds 20 * 0.12 + (8 * 0.12)², about
        // 3.3.
        height += MathF.Max(0, z - 30) * 0.12f + MathF.Pow(MathF.Max(0, z - 42) * 0.12f, 2);

        var fromHill = Vector2.Distance(new(x, z), Hill);
        height = float.Lerp(HillHeight, height, Scalar.SmoothStep(0, 1, (fromHill - 10) / 9));
        // The road is blended in last, so it also cuts through the hill's slope: level at 1.9 up
        // to 1.6 from its middle, untouched ground from 5.6.
        return float.Lerp(1.9f, height, Scalar.SmoothStep(0, 1, (FromRoad(x, z) - 1.6f) / 4));
    }

    /// <summary>Metres from the middle of the road.</summary>
    public float FromRoad(float x, float z) => MathF.Abs(z - RoadAt(x));

    public float RoadAt(float x) => -13 + MathF.Sin(x * 0.045f + 0.6f) * 5;

    public Mesh Build()
    {
        var maker = new ModelMaker(3) { Variation = 0.035f };
        for (var row = 0; row < Rows; row++)
            for (var column = 0; column < Rows; column++)
            {
                // Rows are shifted by half a step, so that the ground is one net of even triangles.
                var a = Corner(column, row);
                var b = Corner(column + 1, row);
                var c = Corner(column, row + 1);
                var d = Corner(column + 1, row + 1);
                // Odd rows are the shifted ones, so the short diagonal changes sides. Both orders
                // keep the normals pointing up, which the slope in Add relies on.
                if (row % 2 == 0)
                {
                    Add(maker, a, c, b);
                    Add(maker, b, c, d);
                }
                else
                {
                    Add(maker, a, c, d);
                    Add(maker, a, d, b);
                }
            }
        return maker.Build("Land");
    }

    public Mesh BuildSea()
    {
        var maker = new ModelMaker(4) { Variation = 0.03f, Color = Palette.Sea };
        for (var x = -10; x < 10; x++)
            for (var z = -10; z < 4; z++)
            {
                Vector3 a = new(x * 14, 0, z * 14), b = a + new Vector3(14, 0, 0), c = a + new Vector3(0, 0, 14), d = a + new Vector3(14, 0, 14);
                maker.Triangle(a, c, b).Triangle(b, c, d);
            }
        return maker.Build("Sea");
    }

    private static float Shore(float x, float z) => (z + 34 + MathF.Sin(x * 0.08f) * 5 + MathF.Sin(x * 0.21f + 2) * 1.5f + x * 0.12f) / 12;

    private Vector3 Corner(int column, int row)
    {
        var x = (column - Rows / 2 + row % 2 * 0.5f) * Step;
        // 0.866 is the height of an even triangle with side 1.
        var z = (row - Rows / 2 + 4) * Step * 0.866f;
        return new Vector3(x, HeightAt(x, z), z);
    }

    private void Add(ModelMaker maker, Vector3 a, Vector3 b, Vector3 c)
    {
        var middle = (a + b + c) / 3;
        var slope = Vector3.Cross(b - a, c - a).Unit().Y;
        var patch = MathF.Sin(middle.X * 0.19f + 4) * MathF.Sin(middle.Z * 0.23f) + MathF.Sin(middle.X * 0.07f + middle.Z * 0.05f);
        // The first match wins, so water and sand go by height alone, and a steep triangle on the
        // road stays road instead of turning to rock.
        maker.Color = middle.Y switch
        {
            < -0.5f => Color.Lerp(Palette.Shallows, Palette.Sea, -middle.Y / 3),
            < 0.75f => Palette.Sand,
            _ when FromRoad(middle.X, middle.Z) < 1.7f => Palette.Road,
            _ when FromRoad(middle.X, middle.Z) < 2.7f => Palette.Dirt,
            _ when slope < 0.8f => Palette.Rock,
            < 1.2f => Color.Lerp(Palette.Sand, Palette.Grass, 0.5f),
            _ => Color.Lerp(Palette.Grass, Palette.Scrub, patch + 0.3f),
        };
        maker.Triangle(a, b, c);
    }
}
