namespace Kelmora.Engine.Graphics;

/// <summary>A picture the card draws into: a camera's target, a step of an effect. Its pixels live on the card alone.</summary>
public sealed class RenderTexture(int width, int height, bool depth = true, TextureFormat format = TextureFormat.Rgba8, int samples = 1, string name = "")
    : Texture(width, height, 1, format, false, name)
{
    /// <summary>Has room for depth, so that what is in front hides what is behind.</summary>
    public bool HasDepth { get; } = depth || format == TextureFormat.Depth;

    /// <summary>More than one smooth the edges of shapes.</summary>
    public int Samples { get; } = samples;

    /// <summary>Asks for the picture as it is now: rows from the bottom, in its own format.</summary>
    public Readback Read() => GraphicsDevice.Current.Read(this, new(0, 0, Width, Height));
}
