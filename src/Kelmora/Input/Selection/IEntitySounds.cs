using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>An entity with sounds of its own.</summary>
public interface IEntitySounds
{
    /// <summary>The sound that is played when the entity is selected.</summary>
    AudioClipBundle? SelectSound { get; }
}
