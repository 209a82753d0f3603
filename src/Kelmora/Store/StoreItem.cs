using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>Something that is bought tier by tier.</summary>
[StandIn]
public class StoreItem : Asset, IFileId
{
    public string? FileId;

    string? IFileId.FileId => FileId;
}
