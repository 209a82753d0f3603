namespace Kelmora.Content.Models;

/// <summary>
/// The heads of turrets, a thing from a shed each. They are built around the joint that tilts them, looking along +z;
/// what moves by itself is a part of its own, at rest at the origin of its joint.
/// </summary>
internal static partial class TurretHeads
{
    internal static readonly Color Soot = Color.Hex(0x3A3536);

    private static readonly Color Magenta = Color.Hex(0xE0457F);

    private static ModelMaker Start(int seed) => new(seed) { Variation = 0.045f };

    /// <summary>A drum or a cone that lies along the barrel.</summary>
    private static ModelMaker Lie(this ModelMaker shape, Vector3 from, int sides, float radius, float endRadius, float length)
    {
        shape.At(from, pitch: 90);
        return shape.Column(default, sides, radius, endRadius, length).At(default);
    }

    /// <summary>A bar from one place to another.</summary>
    private static ModelMaker Rod(this ModelMaker shape, Vector3 from, Vector3 to, int sides, float radius, float endRadius)
    {
        shape.Place = Matrix.Placed(from, Turn.Look(to - from) * Turn.Euler(90, 0, 0), Vector3.One);
        return shape.Column(default, sides, radius, endRadius, Vector3.Distance(from, to)).At(default);
    }

    /// <summary>Adds the small lamp that every turret of the player has.</summary>
    private static ModelMaker Lantern(this ModelMaker shape, Vector3 place, float radius = 0.16f) =>
        shape.With(Palette.Held, glows: true).Ball(place, new(radius));
}
