namespace Kelmora.Bases;

/// <summary>Wants to know when it has just been built.</summary>
public interface IConstructionCallback
{
    void NotifyConstructed();
}
