namespace Kelmora.Bases;

/// <summary>An entity that is told when its base gets or loses power.</summary>
public interface IEntityOnPowered
{
    void NotifyPowered(IPoweredSource source, bool powered);
}
