namespace Kelmora.Input;

/// <summary>Has no use for a press now, and can say why.</summary>
public interface IRefusing
{
    /// <summary>One sentence: why not, and what would help. None where nothing is refused.</summary>
    string? Refusal { get; }
}
