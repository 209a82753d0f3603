namespace Kelmora.Terrain;

// Saves what was ever seen as a small bitmap, with a bit for the middle of each part of the land.
public partial class LOSManager
{
    /// <summary>Packs what a side discovered into a bitmap of the given size, the lowest bit first.</summary>
    public void Serialize(int teamId, Span<byte> data, int width, int height)
    {
        data[..(width * height / 8)].Clear();
        if (LOSSystem is not { } system)
            return;
        for (var i = 0; i < height; i++)
            for (var j = 0; j < width; j++)
                if (system.GetLOSAt(teamId, new((2 * j + 1) * Size.X / (2 * width), (2 * i + 1) * Size.Y / (2 * height))).IsDiscovered)
                    data[(i * width + j) / 8] |= (byte)(1 << (i * width + j) % 8);
    }

    /// <summary>Reads what a side discovered from a bitmap, with ragged borders between what was seen and what wasn't.</summary>
    public void Deserialize(int teamId, ReadOnlySpan<byte> data, int width, int height)
    {
        if (LOSSystem is not { } system || GetContext(teamId) is not { IsValid: true } context)
            return;
        system.CompleteUpdate();
        _textureHandle.Complete();
        new DeserializeJob { Data = new(data), DataSize = new(width, height), MapSize = Size, Map = context.Map }.Execute();
        context.MapDataVersion[0]++;
        context.AgentDataVersion++;
        if (DisplayedOutput is { } output && output.ActiveContextId == teamId)
            output.IsFresh = true;
    }

    /// <summary>A bit of the bitmap. A point outside takes the bit nearest to it.</summary>
    public static bool GetData(ReadOnlySpan<byte> data, Int2 point, Int2 size)
    {
        var bit = Math.Clamp(point.X, 0, size.X - 1) + Math.Clamp(point.Y, 0, size.Y - 1) * size.X;
        return (data[bit / 8] >> bit % 8 & 1) != 0;
    }
}
