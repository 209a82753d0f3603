/*
 * Gives access to one stretch of the document's text by its bounds, without copying it, and undoes
 * the backslash escapes in names, either while comparing or when a plain string is needed.
 */
using System.Text;

namespace Kelmora.Foundation;

public sealed partial class JsonBinaryDocument
{
    /// <summary>A part of the document's text.</summary>
    public readonly record struct DocumentSegment(string Document, int Start, int End)
    {
        internal ReadOnlySpan<char> Text => Document.AsSpan(Start, End - Start);

        /// <summary>True when the name in this segment begins with <paramref name="name"/>.</summary>
        internal bool Compare(string name)
        {
            var text = Text;
            var i = 0;
            foreach (var c in name)
            {
                // The backslash is passed over and the character behind it is compared, so the
                // stored `a\{b` matches `a{b`.
                if (i < text.Length && text[i] == '\\')
                    i++;
                if (i >= text.Length || text[i++] != c)
                    return false;
            }

            return true;
        }

        /// <summary>The name without its escape characters.</summary>
        internal string Decode()
        {
            var text = Text;
            if (!text.Contains('\\'))
                return text.ToString();

            var builder = StaticInstance<StringBuilder>.Item.Clear();
            for (var i = 0; i < text.Length; i++)
            {
                // A backslash at the very end has nothing to escape and is kept.
                if (text[i] == '\\' && i + 1 < text.Length)
                    i++;
                builder.Append(text[i]);
            }

            return builder.ToString();
        }

        public override string ToString() => Text.ToString();
    }
}
