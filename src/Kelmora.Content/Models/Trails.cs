using Kelmora.Engine.Interface;

namespace Kelmora.Content.Models;

/// <summary>The pictures of things that are shot. They lie along u, from the end to the head.</summary>
public static class Trails
{
    /// <summary>A bullet that is thick in front, and drawn out to a point behind.</summary>
    public static Sprite Bullet { get; } = Make("Bullet", Paint.Lens, [new(0, 0.5f), new(0.9f, 1), new(1, 0.5f), new(0.9f, 0)]);

    public static Sprite Nail { get; } = Make("Nail", Color.Hex(0xE6ECEE), [new(0, 0.5f), new(1, 0.8f), new(1, 0.2f)]);

    public static Sprite Pea { get; } = Make("Pea", Color.Hex(0x9CC653), Ball(0.8f, 0.2f));

    private static Sprite Make(string name, Color color, Vector2[] outline)
    {
        var sprite =
            new DrawnSprite(new(4, 4),
                canvas => canvas.Clear(new((uint)(byte)(color.R * 255) << 16 | (uint)(byte)(color.G * 255) << 8 | (byte)(color.B * 255) | 0xFF000000)),
                name: name);
        var triangles = new ushort[(outline.Length - 2) * 3];
        for (var i = 0; i < outline.Length - 2; i++)
            (triangles[i * 3], triangles[i * 3 + 1], triangles[i * 3 + 2]) = (0, (ushort)(i + 1), (ushort)(i + 2));
        sprite.SetOutline(outline, outline, triangles);
        return sprite;
    }

    private static Vector2[] Ball(float middle, float radius)
    {
        var corners = new Vector2[8];
        for (var i = 0; i < corners.Length; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / corners.Length);
            corners[i] = new(middle + sin * radius, 0.5f + cos * 0.5f);
        }
        return corners;
    }
}
