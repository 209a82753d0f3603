namespace Kelmora.Missions;

/// <summary>
/// Remembers that the contents of a thing were taken, as the thing itself is not saved: from then on it is removed whenever
/// the game starts. Listens to the pickup that came out of the thing.
/// </summary>
public sealed class EEmptied : ActivatableEntity, IActivatableListener
{
    public MonoEntity? Thing;

    public override void NotifyActivatedChanged(bool activated, bool isUserAction)
    {
        if (activated && Thing.IsAlive())
            Thing.DestroySelf();
    }

    void IActivatableListener.NotifyActivated(IActivatable activatable) { }
    void IActivatableListener.NotifyActivatedChanged(IActivatable activatable, bool activated) => SetActivated(activated);
}
