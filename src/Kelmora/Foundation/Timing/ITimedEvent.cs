namespace Kelmora.Foundation;

/// <summary>An event that knows how long ago it last changed.</summary>
public interface ITimedEvent
{
    /// <summary>Seconds since the event last changed, in scaled game time.</summary>
    float TimeSinceEvent { get; }
}
