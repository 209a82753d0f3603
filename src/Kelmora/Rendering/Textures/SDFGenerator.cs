using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

/// <summary>
/// Turns masks into distance fields, in which each pixel holds its distance to the border of the mask. That keeps the outline
/// sharp at any size. The graphics card does the work.
/// </summary>
public sealed partial class SDFGenerator : Asset
{
    /// <summary>The channels to convert.</summary>
    public TextureModes Mode = TextureModes.A;
    public float GradientSizePX = 20;
    public bool SetImportSettings = true;
    public Texture[] Targets = [];

    [Flags]
    public enum TextureModes
    {
        R = 1,
        G = 2,
        B = 4,
        A = 8,
        RGB = 7,
        RGBA = 15,
    }

    /// <summary>Converts the chosen channels. The others are copied from the first conversion.</summary>
    /// <returns>The converted texture; null when no channel is chosen.</returns>
    public static Texture? Generate(Texture texture, Material material, TextureModes mode, int width, int height)
    {
        const int channels = 4;
        Texture? result = null;
        for (var channel = channels - 1; channel >= 0; channel--)
        {
            if (((int)mode >> channel & 1) == 0)
                continue;

            material.SetFloat(Channel, channel);
            var converted = Generate(texture, material, width, height);
            if (result is null)
            {
                result = converted;
                continue;
            }

            var from = converted.Pixels<byte>();
            var to = result.Edit<byte>();
            for (var i = channel; i < to.Length; i += channels)
                to[i] = from[i];

            converted.Destroy();
        }

        return result;
    }

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);
}
