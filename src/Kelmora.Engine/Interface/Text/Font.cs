using System.Globalization;
using System.Threading;
using SkiaSharp;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Letters in a regular and a bold weight. Characters that the font lacks, as those of Chinese, Japanese and Korean,
/// come from the fonts of the player's system.
/// </summary>
public sealed class Font : Asset
{
    private static readonly Lazy<Font> OpenSans = new(() => new Font("OpenSans-Regular.ttf", "OpenSans-SemiBold.ttf"), LazyThreadSafetyMode.None);

    private readonly FontFace _regular;
    private readonly FontFace _bold;
    private readonly Dictionary<int, Letterform> _regularForms = [];
    private readonly Dictionary<int, Letterform> _boldForms = [];
    private readonly Dictionary<string, FontFace> _borrowed = [];

    private Font(string regular, string bold)
    {
        Name = regular;
        _regular = new FontFace(Load(regular));
        _bold = new FontFace(Load(bold));
    }

    public static Font Default => OpenSans.Value;

    internal FontFace Face(bool bold) => bold ? _bold : _regular;

    internal Letterform Find(int codepoint, bool bold)
    {
        var forms = bold ? _boldForms : _regularForms;
        if (!forms.TryGetValue(codepoint, out var form))
        {
            var face = Face(bold);
            var glyph = face.GlyphOf(codepoint);
            if (glyph == 0 && !Rune(codepoint) && Borrow(codepoint, bold) is { } other)
            {
                face = other;
                glyph = other.GlyphOf(codepoint);
            }
            forms.Add(codepoint, form = new(face, glyph, face.AdvanceOf(glyph)));
        }
        return form;

        // Nothing to see, nothing to search for.
        static bool Rune(int codepoint) => codepoint < ' ' || !System.Text.Rune.IsValid(codepoint);
    }

    private FontFace? Borrow(int codepoint, bool bold)
    {
        var style = bold ? SKFontStyle.Bold : SKFontStyle.Normal;
        // The player's language decides between the Chinese and the Japanese form of a character.
        var typeface = SKFontManager.Default.MatchCharacter("sans-serif", style, [CultureInfo.CurrentUICulture.Name], codepoint);
        if (typeface is null)
            return null;
        var name = $"{typeface.FamilyName} {bold}";
        if (!_borrowed.TryGetValue(name, out var face))
            _borrowed.Add(name, face = new FontFace(typeface));
        return face;
    }

    private static SKTypeface Load(string resource)
    {
        using var stream = typeof(Font).Assembly.GetManifestResourceStream(resource)
            ?? throw new InvalidOperationException($"The program lacks its font {resource}.");
        return SKTypeface.FromStream(stream);
    }
}
