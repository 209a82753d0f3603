/*
 * Turns a text into a flat list of letters, each with its form, size, width and colour, which Text
 * then breaks into lines and draws. Read goes through the characters once and tries each angle
 * bracket as a style tag, a line break and an icon before it takes it as an ordinary character.
 * Nested colours and sizes lie in static arrays, with the depths as locals of Read, so only one
 * call may run at a time. Positions within a line are left for Text to fill in.
 */
using System.Globalization;

namespace Kelmora.Engine.Interface;

/// <summary>
/// Reads rich text with the tags <c>&lt;b&gt;</c>, <c>&lt;color=#8af&gt;</c>, <c>&lt;size=30&gt;</c> or
/// <c>&lt;size=120%&gt;</c>, their ends, <c>&lt;br&gt;</c> and <c>&lt;icon=Name&gt;</c>. Anything else in angle
/// brackets is shown as it is.
/// </summary>
internal static class Markup
{
    private const float IconHeight = 1.15f;

    // The greatest number of colours or sizes nested in each other.
    private const int Depth = 16;
    private static readonly Color32[] Colors = new Color32[Depth];
    private static readonly float[] Sizes = new float[Depth];

    public static void Read(ReadOnlySpan<char> text, bool hasMarkup, Font font, float size, bool isBold, Color color, List<Letter> letters)
    {
        letters.Clear();
        int colorDepth = 0, sizeDepth = 0, boldDepth = isBold ? 1 : 0;
        Colors[0] = color;
        Sizes[0] = size;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (c == '\r')
                continue;
            // The end must be above 1 so that "<>" and a bracket without a partner stay text. For
            // "<b>" it is 2: the tag is "b", i moves to the ">", and the loop steps past it. An
            // unknown tag uses up only its "<", so in "< <b>" the second bracket is still read as
            // a tag.
            if (hasMarkup && c == '<' && text[i..].IndexOf('>') is var end and > 1)
            {
                var tag = text.Slice(i + 1, end - 1);
                if (TryStyle(tag))
                {
                    i += end;
                    continue;
                }
                if (tag is "br")
                {
                    i += end;
                    Add('\n', '\n');
                    continue;
                }
                if (tag.StartsWith("icon=") && InlineIcons.TryFind(tag[5..], out var icon, out var takesColor))
                {
                    i += end;
                    AddIcon(icon, takesColor);
                    continue;
                }
            }
            if (char.IsHighSurrogate(c) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1]))
            {
                // Both halves of a surrogate pair count as characters of the text, but the second one shows nothing.
                Add(c, char.ConvertToUtf32(c, text[i + 1]));
                // The copy keeps the size and colour of the first half, and the index moves past
                // the second. Its form has no face, for which Text adds an empty quad, so the
                // count of four vertices per visible character still holds.
                letters.Add(letters[^1] with { Char = text[++i], Form = default, Width = 0 });
                continue;
            }
            Add(c, c);
        }

        bool TryStyle(ReadOnlySpan<char> tag)
        {
            switch (tag)
            {
                case "b":
                    boldDepth++;
                    return true;
                case "/b":
                    // A bold text starts at depth 1 and can't fall below it, so a stray end tag
                    // doesn't make it regular.
                    boldDepth = Math.Max(boldDepth - 1, isBold ? 1 : 0);
                    return true;
                case "/color":
                    colorDepth = Math.Max(colorDepth - 1, 0);
                    return true;
                case "/size":
                    sizeDepth = Math.Max(sizeDepth - 1, 0);
                    return true;
            }
            if (tag.StartsWith("color=") && TryColor(tag[6..], color.A, out var newColor))
            {
                // Entry 0 is the text's own colour, so tags use 1 to 15. A tag nested deeper
                // overwrites the last entry instead of leaving the array.
                colorDepth = Math.Min(colorDepth + 1, Depth - 1);
                Colors[colorDepth] = newColor;
                return true;
            }
            // Percentages refer to the text's own size, not the enclosing tag's: at size 30, 50%
            // within 50% is still 15.
            if (tag.StartsWith("size=") && TrySize(tag[5..], size, out var newSize))
            {
                sizeDepth = Math.Min(sizeDepth + 1, Depth - 1);
                Sizes[sizeDepth] = newSize;
                return true;
            }
            return false;
        }

        void Add(char c, int codepoint)
        {
            var letterSize = Sizes[sizeDepth];
            // These characters borrow the space's form, so no font is searched for them. A line
            // break has no width, but its size still counts towards the height of its line.
            var form = font.Find(c is '\n' or '\t' or '\u00A0' ? ' ' : codepoint, boldDepth > 0);
            var width = c == '\n' ? 0 : c == '\t' ? form.Advance * 4 : form.Advance;
            letters.Add(new Letter { Char = c, Form = form, Size = letterSize, Width = width * letterSize, Color = Colors[colorDepth] });
        }

        void AddIcon(Sprite icon, bool takesColor)
        {
            var height = Sizes[sizeDepth] * IconHeight;
            // The width keeps the sprite's proportions: at size 30 the height is 34.5, so a sprite
            // of 64 by 32 is 69 wide. The space's form is there for its face, whose cap height
            // IconPlace needs.
            letters.Add(new Letter
            {
                Char = Letter.IconChar, Form = font.Find(' ', boldDepth > 0), Icon = icon, Size = Sizes[sizeDepth],
                Width = icon.Size.Y > 0 ? height * icon.Size.X / icon.Size.Y : height,
                Color = takesColor ? Colors[colorDepth] : new Color(1, 1, 1, color.A),
            });
        }
    }

    /// <summary>The height of an icon and how far it reaches below the baseline, for letters of size 1.</summary>
    public static (float Height, float Below) IconPlace(FontFace face) => (IconHeight, (IconHeight - face.CapHeight) / 2);

    /// <summary>
    /// Reads a colour written as #rgb, #rgba, #rrggbb or #rrggbbaa. Its alpha is multiplied by that of the text.
    /// </summary>
    private static bool TryColor(ReadOnlySpan<char> text, float alpha, out Color32 color)
    {
        color = default;
        if (text.Length is not (4 or 5 or 7 or 9) || text[0] != '#' ||
            !uint.TryParse(text[1..], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var value))
            return false;
        var isShort = text.Length < 6;
        var channels = (text.Length - 1) / (isShort ? 1 : 2);
        var (bits, most) = isShort ? (4, 15f) : (8, 255f);
        Span<float> parts = [1, 1, 1, 1];
        // Channels are taken from the low end, so the last one comes first. For #8af that is
        // 15/15, then 10/15, then 8/15; alpha isn't written and stays 1 until the text's alpha is
        // multiplied in.
        for (var i = channels - 1; i >= 0; i--, value >>= bits)
            parts[i] = (value & (uint)most) / most;
        color = new Color(parts[0], parts[1], parts[2], parts[3] * alpha);
        return true;
    }

    private static bool TrySize(ReadOnlySpan<char> text, float normal, out float size)
    {
        var isShare = text.EndsWith("%");
        if (!float.TryParse(isShare ? text[..^1] : text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out size))
            return false;
        if (isShare)
            size *= normal / 100;
        // Checked after the percentage is applied: 120% of 30 gives 36. Zero, 1000 and more, and
        // NaN are refused, and the tag then appears as text.
        return size is > 0 and < 1000;
    }
}
