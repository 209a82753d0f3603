using System.IO;
using ICSharpCode.SharpZipLib.BZip2;
using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>
/// A terrain that is kept as text: base64 of a bzip2 stream. Damaged text gives flat ground, and a line in the log.
/// </summary>
public sealed class HTerrainData : HTerrainSystem, ITerrainBaked
{
    private const int StoredVersion = 0;

    /// <summary>The stored terrain.</summary>
    public string? Data;

    public HTerrainBakedLayers? BakedLayers;

    HTerrainBakedLayers? ITerrainBaked.BakedLayers => BakedLayers;

    public override void RequireLoaded()
    {
        if (!IsLoaded)
            Load();
    }

    /// <summary>Replaces the cells by the stored ones.</summary>
    public void Load()
    {
        // The header has not been read yet, so this size is a guess.
        Size = new Int2(256, 256);
        Scale = 2;
        try
        {
            // An empty text was never written, which is no error.
            if (Data == "")
                Initialise(Size, Scale);
            else
                Read(Data ?? throw new InvalidDataException("The terrain has no data."));
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            Initialise(Size, Scale);
        }

        NotifyTerrainChanged();

        // Waits for the rest of the loading, so that the cells may be changed from here on.
        UpdateNav();
    }

    /// <summary>Stores the present cells.</summary>
    public void Save()
    {
        using var stream = new MemoryStream();
        using (var writer = new BinaryWriter(stream))
        {
            writer.Write(StoredVersion);
            Serialize2(new SerialWriter(writer), StoredVersion);
        }

        var data = Convert.ToBase64String(PackedBlocks.Pack(stream.ToArray()));
        if (data != Data)
            Data = data;
    }

    private void Read(string data)
    {
        var packed = Convert.FromBase64String(data);
        Serializer reader = PackedBlocks.Unpack(packed) is { } whole
            ? new MemoryReader(whole)
            : new SerialReader(new BZip2InputStream(new MemoryStream(packed)));
        var version = reader.SerializeInline(0);
        Serialize2(reader, version);
    }
}
