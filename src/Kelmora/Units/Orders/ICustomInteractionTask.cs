namespace Kelmora.Units;

/// <summary>An entity that begins its own interaction when the player orders the squad to use it.</summary>
public interface ICustomInteractionTask
{
    /// <summary>False when there is nothing to begin.</summary>
    bool AttemptBeginInteraction();
}
