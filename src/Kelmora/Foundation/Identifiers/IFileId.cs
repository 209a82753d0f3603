namespace Kelmora.Foundation;

/// <summary>Is found again under a stable name when a save is read.</summary>
public interface IFileId
{
    string? FileId { get; }
}
