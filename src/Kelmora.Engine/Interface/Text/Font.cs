/*
 * Gives out the glyph, face and advance for a character in regular or bold. Find looks first in
 * the dictionary of that weight, then in the font's own face, and last in SystemFonts. The answer
 * is stored whichever way it came, so the costly system search runs at most once per character and
 * weight.
 */
using System.Threading;
using SkiaSharp;

namespace Kelmora.Engine.Interface;

/// <summary>
/// A font with regular and bold letters. Characters that it lacks, such as Chinese, Japanese and Korean ones, come from
/// the fonts of the player's system.
/// </summary>
public sealed class Font : Asset
{
    private static readonly Lazy<Font> OpenSans = new(() => new Font("OpenSans-Regular.ttf", "OpenSans-SemiBold.ttf"), LazyThreadSafetyMode.None);

    private readonly FontFace _regular;
    private readonly FontFace _bold;
    private readonly Dictionary<int, Letterform> _regularForms = [];
    private readonly Dictionary<int, Letterform> _boldForms = [];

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
            // Glyph 0 means that the face lacks the character. If the system has no font for it
            // either, the own face and glyph 0 stay and are cached too.
            if (glyph == 0 && !IsUnseen(codepoint) && SystemFonts.Find(codepoint, bold) is { } other)
            {
                face = other;
                glyph = other.GlyphOf(codepoint);
            }
            forms.Add(codepoint, form = new(face, glyph, face.AdvanceOf(glyph)));
        }
        return form;

        // Control characters and lone surrogate halves, which Markup passes on as they are, would
        // only cause a useless search.
        static bool IsUnseen(int codepoint) => codepoint < ' ' || !System.Text.Rune.IsValid(codepoint);
    }

    private static SKTypeface Load(string resource)
    {
        using var stream = typeof(Font).Assembly.GetManifestResourceStream(resource)
            ?? throw new InvalidOperationException($"The program lacks its font {resource}.");
        return SKTypeface.FromStream(stream);
    }
}
