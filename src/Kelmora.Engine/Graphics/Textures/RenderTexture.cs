namespace Kelmora.Engine.Graphics;

/// <summary>
/// A texture that the graphics card draws into, such as a camera's target or a step of an effect. Its pixels exist only
/// on the card.
/// </summary>
public sealed class RenderTexture(int width, int height, bool depth = true, TextureFormat format = TextureFormat.Rgba8, int samples = 1, string name = "")
    : Texture(width, height, 1, format, false, name)
{
    /// <summary>True when the texture stores depth, so that near objects hide those behind them.</summary>
    public bool HasDepth { get; } = depth || format == TextureFormat.Depth;

    /// <summary>The number of samples per pixel; more than 1 smooth the edges of shapes.</summary>
    public int Samples { get; } = samples;

    /// <summary>Reads the present picture: rows from the bottom, in the texture's own format.</summary>
    public Readback Read() => GraphicsDevice.Current.Read(this, new(0, 0, Width, Height));
}
