namespace Kelmora.Foundation;

/// <summary>Knows how long ago it last changed.</summary>
public interface ITimedEvent
{
    /// <summary>Seconds of scaled game time.</summary>
    float TimeSinceEvent { get; }
}
