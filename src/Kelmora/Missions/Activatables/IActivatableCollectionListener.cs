namespace Kelmora.Missions;

/// <summary>Follows how many things of a collection are found.</summary>
public interface IActivatableCollectionListener
{
    void NotifyProgressChanged(ActivatableCollection collection);
}
