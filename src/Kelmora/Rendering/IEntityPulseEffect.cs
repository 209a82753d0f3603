namespace Kelmora.Rendering;

/// <summary>An entity that can pulse, to show that something can be put there.</summary>
public interface IEntityPulseEffect
{
    void SetPulseEffect(PulseModes mode);
}
