using SkiaSharp;

namespace Kelmora.Engine.Interface;

/// <summary>One weight of a font, with the measures of its letters. Lengths are for letters of size 1.</summary>
internal sealed class FontFace
{
    private const float MeasuredSize = 1000;

    private readonly SKTypeface _typeface;
    private readonly SKFont _measuring;
    private readonly Dictionary<ushort, float> _advances = [];

    public FontFace(SKTypeface typeface)
    {
        _typeface = typeface;
        _measuring = At(MeasuredSize);
        var metrics = _measuring.Metrics;
        CapHeight = metrics.CapHeight > 0 ? metrics.CapHeight / MeasuredSize : 0.7f;
    }

    public float CapHeight { get; }

    /// <summary>The glyph for a character, or 0 when the font lacks it.</summary>
    public ushort GlyphOf(int codepoint) => _measuring.GetGlyph(codepoint);

    public float AdvanceOf(ushort glyph)
    {
        if (!_advances.TryGetValue(glyph, out var advance))
        {
            Span<float> widths = stackalloc float[1];
            _measuring.GetGlyphWidths([glyph], widths, default);
            _advances.Add(glyph, advance = widths[0] / MeasuredSize);
        }
        return advance;
    }

    public SKFont At(float size) => new(_typeface, size)
    {
        Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias,
    };
}
