namespace Kelmora.Foundation;

/// <summary>An object with a fixed name, by which it is found again when a save is loaded.</summary>
public interface IFileId
{
    string? FileId { get; }
}
