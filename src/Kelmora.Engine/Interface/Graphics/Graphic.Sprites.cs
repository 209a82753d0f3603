using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

partial class Graphic
{
    // While a graphic grows or shrinks, its pictures are drawn only in sizes that differ by this factor. When the size
    // has stayed the same for RestingFrames frames, they are drawn at the exact size.
    private const float SizeStep = 1.25f;
    private const int RestingFrames = 6;

    private static readonly List<Graphic> Resizing = [];

    private Vector2 _lastPixels;
    private int _resizedFrame = -1;
    private bool _showsRasters;

    /// <summary>The texture that contains a sprite; the coordinates are given by <see cref="FindTexRect"/>.</summary>
    protected static Texture? TextureOf(Sprite? sprite) =>
        !sprite.IsAlive() ? null : sprite is DrawnSprite ? Atlas.Texture : sprite.Texture;

    /// <summary>
    /// The part of <see cref="TextureOf"/> that contains a sprite for a size in units, for graphics that build their
    /// own mesh. Call this each time the mesh is filled, because drawn sprites can change their place in the atlas.
    /// </summary>
    protected Rect FindTexRect(Sprite sprite, Vector2 size) =>
        sprite is DrawnSprite drawn ? FindRaster(drawn, size * PixelScale).TexRect : sprite.TexRect;

    /// <summary>Finds a drawn sprite in the atlas, at this size in pixels or a similar one.</summary>
    internal AtlasPart FindRaster(DrawnSprite sprite, Vector2 pixels)
    {
        pixels = Vector2.Max(ToRasterSize(pixels), Vector2.One);
        var most = MathF.Max(pixels.X, pixels.Y);
        if (most > Atlas.LargestPicture)
            pixels = Vector2.Max(pixels * (Atlas.LargestPicture / most), Vector2.One);
        return Rasters.Find(sprite, (int)pixels.X, (int)pixels.Y);
    }

    /// <summary>
    /// The size in whole pixels at which a picture is drawn. While the graphic changes its size, this is the next
    /// larger step.
    /// </summary>
    private protected Vector2 ToRasterSize(Vector2 pixels)
    {
        _showsRasters = true;
        return _resizedFrame < 0 ? new(MathF.Round(pixels.X), MathF.Round(pixels.Y)) : new(NextStep(pixels.X), NextStep(pixels.Y));
    }

    /// <summary>Has graphics whose size no longer changes drawn at their exact size.</summary>
    internal static void SettleSizes()
    {
        for (var i = Resizing.Count - 1; i >= 0; i--)
        {
            var graphic = Resizing[i];
            if (Clock.FrameCount - graphic._resizedFrame < RestingFrames && graphic.IsLive)
                continue;
            Resizing.RemoveAt(i);
            graphic._resizedFrame = -1;
            graphic.MarkMesh();
        }
    }

    private void FollowSize(Vector2 pixels)
    {
        if (pixels == _lastPixels)
            return;
        _lastPixels = pixels;
        if (!_showsRasters)
            return;
        if (_resizedFrame < 0)
            Resizing.Add(this);
        _resizedFrame = Clock.FrameCount;
    }

    private static float NextStep(float pixels) =>
        pixels <= 1 ? 1 : MathF.Ceiling(MathF.Pow(SizeStep, MathF.Ceiling(MathF.Log(pixels, SizeStep) - 0.001f)));
}
