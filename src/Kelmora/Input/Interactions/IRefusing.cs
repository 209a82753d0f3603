namespace Kelmora.Input;

/// <summary>A thing that can tell the player why a press on it does nothing now.</summary>
public interface IRefusing
{
    /// <summary>A sentence that tells the player why not, and what would help; null when nothing is refused.</summary>
    string? Refusal { get; }
}
