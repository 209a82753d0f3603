namespace Kelmora.Units;

/// <summary>Begins by itself what an order to use it asks for.</summary>
public interface ICustomInteractionTask
{
    /// <summary>False when there is nothing to begin.</summary>
    bool AttemptBeginInteraction();
}
