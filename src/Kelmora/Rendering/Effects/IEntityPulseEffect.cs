namespace Kelmora.Rendering;

/// <summary>Can pulse, to show that something may be done with it.</summary>
public interface IEntityPulseEffect
{
    void SetPulseEffect(PulseModes mode);
}
