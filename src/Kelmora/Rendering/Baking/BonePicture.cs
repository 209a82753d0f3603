using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>Writes the bones of each frame into the texture of an <see cref="AnimationBundle"/>.</summary>
internal static class BonePicture
{
    /// <param name="columns">The rotation and position of every bone, for each frame.</param>
    public static (Texture Picture, AnimationBundle.BakedData Data) Make(string name, List<(Quaternion Turn, Vector3 Place)[]> columns)
    {
        var (width, count) = (columns.Count, columns[0].Length);
        var data = new AnimationBundle.BakedData
        {
            BakedPosRange = (new(float.MaxValue), new(float.MinValue)),
            BakedRotRange = (new(float.MaxValue), new(float.MinValue)),
        };
        foreach (var column in columns)
            foreach (var (turn, place) in column)
            {
                Include(ref data.BakedPosRange, place);
                Include(ref data.BakedRotRange, ToVector(turn));
            }

        var picture = new Texture(width, count * 2, name: name);
        var pixels = picture.Edit<Color32>();
        for (var x = 0; x < width; x++)
            for (var b = 0; b < count; b++)
            {
                pixels[b * width + x] = ToBytes(columns[x][b].Place, data.BakedPosRange);
                pixels[(count + b) * width + x] = ToBytes(ToVector(columns[x][b].Turn), data.BakedRotRange);
            }
        return (picture, data);
    }

    /// <summary>Turns a rotation into a vector along its axis, whose length is the angle in half turns.</summary>
    public static Vector3 ToVector(Quaternion turn)
    {
        // Rounding errors may make W larger than 1.
        var w = Math.Clamp(turn.W, -1, 1);
        var s = MathF.Sqrt(1 - w * w);
        return new Vector3(turn.X, turn.Y, turn.Z) * (2 * MathF.Acos(w) / MathF.PI / (s == 0 ? 1 : s));
    }

    /// <summary>Extends a range so that it includes a value. Components that are not numbers are ignored.</summary>
    public static void Include(ref (Vector3 Min, Vector3 Max) range, Vector3 value) =>
        range = (Vector3.MinNumber(range.Min, value), Vector3.MaxNumber(range.Max, value));

    public static Color32 ToBytes(Vector3 value, (Vector3 Min, Vector3 Max) range)
    {
        var share = (value - range.Min) / (range.Max - range.Min);
        return new(ToByte(share.X), ToByte(share.Y), ToByte(share.Z));

        // A range without extent gives a share that is not a number, which counts as the end.
        static byte ToByte(float share) => (byte)((share < 1 ? MathF.Max(share, 0) : 1) * 255);
    }
}
