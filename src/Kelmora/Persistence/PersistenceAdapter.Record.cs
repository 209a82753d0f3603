using System.Globalization;
using System.Text;
using Kelmora.Foundation;

namespace Kelmora.Persistence;

// A record is "Meta{" play time ":" channel ":" summary "}", followed by the save. A record that doesn't start with
// "Meta{" is only a save.
public abstract partial class PersistenceAdapter
{
    private const string MetaStart = "Meta{";

    /// <summary>The range of the header's text within a record; empty when the record has no header.</summary>
    public static Range GetMetaRange(string? record)
    {
        if (record is null || !record.StartsWith(MetaStart, StringComparison.Ordinal))
            return default;
        var end = record.IndexOf('}', MetaStart.Length);
        return end < 0 ? default : new Range(MetaStart.Length, end);
    }

    public static string? GetPayload(string? record, Range meta) =>
        record is null || meta.Equals(default) ? record : record[(meta.End.Value + 1)..];

    /// <summary>Reads the header of a save. An incomplete one gives an empty header.</summary>
    public static GameMeta UnpackMeta(string? text, Range range)
    {
        if (text is null || range.Equals(default))
            return default;
        var header = text[range];
        var first = header.IndexOf(':');
        var second = first < 0 ? -1 : header.IndexOf(':', first + 1);
        if (second < 0 || !long.TryParse(header.AsSpan(0, first), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var ticks))
            return default;
        return new GameMeta
        {
            PlayTime = new TimeSpan(ticks),
            ChannelKey = header[(first + 1)..second],
            Summary = header[(second + 1)..],
        };
    }

    /// <summary>Appends the text of the header. Characters that would end a field too early are replaced.</summary>
    public static void PackData(GameMeta meta, StringBuilder builder) => builder
        .Append(CultureInfo.InvariantCulture, $"{meta.PlayTime.Ticks:X}")
        .Append(':').Append(meta.ChannelKey?.Replace('}', ')').Replace(':', ';'))
        .Append(':').Append(meta.Summary?.Replace('}', ')'));

    /// <summary>Returns the whole record: the header and the save.</summary>
    public static string PackData(string data, GameMeta meta)
    {
        var builder = StaticInstance<StringBuilder>.Item;
        builder.Clear();
        builder.Append(MetaStart);
        PackData(meta, builder);
        var record = builder.Append('}').Append(data).ToString();
        builder.Clear();
        return record;
    }
}
