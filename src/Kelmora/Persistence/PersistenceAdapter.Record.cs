using System.Globalization;
using System.Text;
using Kelmora.Foundation;

namespace Kelmora.Persistence;

// A record is "Meta{" play time ":" channel ":" summary "}" and the payload; without that start it is all payload.
public abstract partial class PersistenceAdapter
{
    private const string MetaStart = "Meta{";

    /// <summary>Where the header's text lies in a record; empty when it has none.</summary>
    public static Range GetMetaRange(string? record)
    {
        if (record is null || !record.StartsWith(MetaStart, StringComparison.Ordinal))
            return default;
        var end = record.IndexOf('}', MetaStart.Length);
        return end < 0 ? default : new Range(MetaStart.Length, end);
    }

    public static string? GetPayload(string? record, Range meta) =>
        record is null || meta.Equals(default) ? record : record[(meta.End.Value + 1)..];

    /// <summary>A header that is not whole reads as an empty one.</summary>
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

    /// <summary>Appends the header's text alone. What would end a field too early is replaced.</summary>
    public static void PackData(GameMeta meta, StringBuilder builder) => builder
        .Append(CultureInfo.InvariantCulture, $"{meta.PlayTime.Ticks:X}")
        .Append(':').Append(meta.ChannelKey?.Replace('}', ')').Replace(':', ';'))
        .Append(':').Append(meta.Summary?.Replace('}', ')'));

    /// <summary>The whole record.</summary>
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
