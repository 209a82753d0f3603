namespace Kelmora.Bases;

/// <summary>An entity that is told when it has just been built.</summary>
public interface IConstructionCallback
{
    void NotifyConstructed();
}
