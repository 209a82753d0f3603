/*
 * Builds the small plants and pebbles that GroundLayers hands to its layers. The constructor
 * shapes one mesh for each, and Make wraps it with a material in a template object and adds the
 * density settings. Grass, straw and flowers are all put together from Blade's single triangles.
 * The random seeds are fixed, so repeated runs give the same shapes.
 */
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Terrain;

namespace Kelmora.Content.Lands;

/// <summary>Small things that grow or lie on the ground by the thousand.</summary>
internal sealed class GroundPlants
{
    private readonly Material _growing = new("Decoration");
    /// <summary>
    /// Kept apart from _growing because the constructor sets _Grows to 0 on it; with one shared
    /// material that would reach the grass too.
    /// </summary>
    private readonly Material _lying = new("Decoration");

    public GroundPlants()
    {
        _lying.SetFloat("_Grows", 0);
        Grass = Make(Tuft(), _growing, 6, 14, 1.1f, quality: 2);
        Straw = Make(StrawTuft(), _growing, 2.5f, 7, 1.2f, quality: 2);
        Flowers = Make(Flower(), _growing, 0.1f, 0.3f, 1.4f, quality: 3);
        Pebbles = Make(Pebble(), _lying, 1, 2, 1.3f, quality: 2);
    }

    public TerrainDecoration Grass { get; }
    public TerrainDecoration Straw { get; }
    public TerrainDecoration Flowers { get; }
    public TerrainDecoration Pebbles { get; }

    private static TerrainDecoration Make(Mesh mesh, Material material, float thin, float thick, float spread, int quality)
    {
        var template = new SceneObject(mesh.Name);
        template.Add(new MeshFilter { Mesh = mesh });
        template.Add(new MeshRenderer { Materials = [material], CastShadows = false });
        return new() { Name = mesh.Name, Template = template, DensityMin = thin, DensityMax = thick, Spread = spread, QualityThreshold = quality };
    }

    private static Mesh Tuft()
    {
        var random = new Random(3);
        var maker = new ModelMaker(3) { Variation = 0.12f, Color = Color.Lerp(Palette.Grass, Palette.Scrub, 0.25f) };
        // Blades start 72 degrees apart and Blade turns each by less than 46, so neighbours keep
        // at least 26 degrees between them. The height is drawn before Blade's own numbers;
        // another order of draws changes the tuft.
        for (var i = 0; i < 5; i++)
            Blade(maker, random, i * MathF.Tau / 5, 0.4f + 0.22f * random.NextSingle());
        return maker.Build("Grass");
    }

    private static Mesh StrawTuft()
    {
        var random = new Random(4);
        var maker = new ModelMaker(4) { Variation = 0.14f, Color = Color.Lerp(Palette.Straw, Palette.Grass, 0.55f) * 0.86f };
        for (var i = 0; i < 4; i++)
            Blade(maker, random, i * MathF.Tau / 4, 0.4f + 0.2f * random.NextSingle());
        return maker.Build("Straw");
    }

    private static Mesh Flower()
    {
        var random = new Random(5);
        var maker = new ModelMaker(5) { Color = Palette.Scrub };
        for (var i = 0; i < 3; i++)
            Blade(maker, random, i * MathF.Tau / 3, 0.3f);
        maker.With(Color.Hex(0xCFC3A0)).Ball(new(0, 0.42f, 0), new(0.1f, 0.06f, 0.1f), 0);
        return maker.Build("Flower");
    }

    private static Mesh Pebble() => new ModelMaker(9) { Variation = 0.08f }
        .With(Palette.Rock).Ball(new(0, 0.04f, 0), new(0.17f, 0.1f, 0.13f), 0, 0.2f).Build("Pebble");

    /// <summary>A leaf that leans outward, seen from either side.</summary>
    private static void Blade(ModelMaker maker, Random random, float angle, float height)
    {
        // The angle picks a level direction, and side is square to it: at angle 0, way is +Z and
        // side is +X. The foot is 0.12 wide and 0.06 out from the middle; the tip ends 0.16 to
        // 0.28 out, at the given height.
        angle += random.NextSingle() * 0.8f;
        Vector3 way = new(MathF.Sin(angle), 0, MathF.Cos(angle)), side = new(way.Z, 0, -way.X);
        var foot = way * 0.06f;
        maker.Triangle(foot - side * 0.06f, foot + way * (0.1f + 0.12f * random.NextSingle()) + Vector3.UnitY * height, foot + side * 0.06f);
    }
}
