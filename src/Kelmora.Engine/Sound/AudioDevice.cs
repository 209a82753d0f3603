namespace Kelmora.Engine.Sound;

/// <summary>What drains the mixer: a loudspeaker, or plain time when there is none.</summary>
public abstract class AudioDevice : IDisposable
{
    /// <summary>Holds all sound, with every voice kept where it is.</summary>
    public abstract bool IsPaused { get; set; }

    /// <summary>Called every frame.</summary>
    public virtual void Advance()
    {
    }

    public virtual void Dispose()
    {
    }
}
