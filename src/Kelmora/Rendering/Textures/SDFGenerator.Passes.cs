/*
 * Turns one channel of a texture into a distance field on the graphics card. Generate fills a
 * first texture from the source, then calls Pass with shrinking steps, while two textures take
 * turns as input and output. A final pass combines the last result with the source, and its pixels
 * are read back into a new texture. The caller's material carries the inputs of each step, so its
 * keyword and properties are changed.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Rendering;

public partial class SDFGenerator
{
    // All steps together are 4,095 pixels, which is the largest distance that is found.
    private const int LongestStep = 2048;
    private const int SpreadPass = 0;
    private const int FinalPass = 1;

    private static readonly PropertyId Channel = "_Channel";
    private static readonly PropertyId FirstPass = "FIRSTPASS";
    private static readonly PropertyId Spread = "_Spread";
    private static readonly PropertyId SourceTexture = "_SourceTex";
    private static readonly PropertyId ReadTexture = "_MainTex";

    /// <summary>
    /// Converts the channel that the material has in "_Channel". A width or height of -1 stands for that of the source.
    /// </summary>
    public static Texture Generate(Texture texture, Material material, int width, int height)
    {
        width = width == -1 ? texture.Width : width;
        height = height == -1 ? texture.Height : height;
        var output = new Texture(width, height, name: texture.Name) { Wrap = TextureWrap.Clamp };
        RenderCommands.Run(commands =>
        {
            var read = commands.Take(texture.Width, texture.Height, format: TextureFormat.Rgba16);
            var write = commands.Take(texture.Width, texture.Height, format: TextureFormat.Rgba16);
            read.Filter = TextureFilter.Point;
            write.Filter = TextureFilter.Point;

            material.SetKeyword(FirstPass, true);
            Pass(commands, material, texture, write, 1);
            material.SetKeyword(FirstPass, false);
            // A pass can't read the texture that it writes, so the two change places; after each
            // swap, the newest result is in read.
            Swap(ref read, ref write);
            // The steps are 2048, 1024 and so on down to 1, twelve passes for a texture of any
            // size; then 1 / 2 gives 0 and ends the loop.
            for (var step = LongestStep; step > 0; step /= 2)
            {
                Pass(commands, material, read, write, step);
                Swap(ref read, ref write);
            }

            var final = commands.Take(texture.Width, texture.Height);
            final.Wrap = TextureWrap.Clamp;
            material.SetTexture(SourceTexture, texture);
            material.SetTexture(ReadTexture, read);
            commands.SetTarget(final);
            commands.Fill(material, FinalPass);
            commands.Release(read);
            commands.Release(write);
            // The passes work at the size of the source, and only the finished field is scaled.
            if (width != texture.Width || height != texture.Height)
            {
                var resized = commands.Take(width, height);
                commands.Blit(final, resized);
                commands.Release(final);
                final = resized;
            }

            var pixels = final.Read();
            // Blocks until the pixels have arrived, because they are copied into the output right
            // after.
            pixels.Wait();
            if (pixels.HasFailed)
                throw new InvalidOperationException($"The graphics card gave no distance field of {texture} back.");

            output.SetPixels(pixels.Data<Color32>());
            commands.Release(final);
        });
        return output;
    }

    private static void Pass(RenderCommands commands, Material material, Texture read, RenderTexture write, int step)
    {
        material.SetFloat(Spread, step);
        material.SetTexture(ReadTexture, read);
        commands.SetTarget(write);
        commands.Fill(material, SpreadPass);
    }
}
