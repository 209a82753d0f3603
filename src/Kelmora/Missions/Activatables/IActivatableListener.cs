namespace Kelmora.Missions;

/// <summary>Follows the state of what can be activated.</summary>
public interface IActivatableListener
{
    void NotifyActivated(IActivatable activatable);
    void NotifyActivatedChanged(IActivatable activatable, bool activated);
}
