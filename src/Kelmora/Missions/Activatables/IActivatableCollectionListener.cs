namespace Kelmora.Missions;

/// <summary>A listener that is told how many things of a collection are found.</summary>
public interface IActivatableCollectionListener
{
    void NotifyProgressChanged(ActivatableCollection collection);
}
