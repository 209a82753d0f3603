namespace Kelmora.Bases;

/// <summary>Wants to know when the lights of its base go on and off.</summary>
public interface IEntityOnPowered
{
    void NotifyPowered(IPoweredSource source, bool powered);
}
