namespace Kelmora.Missions;

/// <summary>A listener that is told when a thing is activated or deactivated.</summary>
public interface IActivatableListener
{
    void NotifyActivated(IActivatable activatable);
    void NotifyActivatedChanged(IActivatable activatable, bool activated);
}
