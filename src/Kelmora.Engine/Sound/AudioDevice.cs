namespace Kelmora.Engine.Sound;

/// <summary>Plays the mixer's sound on loudspeakers, or only lets its time pass when there are none.</summary>
public abstract class AudioDevice : IDisposable
{
    /// <summary>True to pause all sound. Afterwards each sound goes on where it was.</summary>
    public abstract bool IsPaused { get; set; }

    /// <summary>Called once a frame.</summary>
    public virtual void Advance()
    {
    }

    public virtual void Dispose()
    {
    }
}
