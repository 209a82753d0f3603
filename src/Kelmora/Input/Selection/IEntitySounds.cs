using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>Has a voice.</summary>
public interface IEntitySounds
{
    /// <summary>When it is selected.</summary>
    AudioClipBundle? SelectSound { get; }
}
