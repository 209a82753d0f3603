namespace Kelmora.Missions;

/// <summary>
/// Remembers that somebody has taken what was in a thing, which itself is not saved: from then on that thing is gone
/// whenever the game starts. Follows what came out of it.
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
