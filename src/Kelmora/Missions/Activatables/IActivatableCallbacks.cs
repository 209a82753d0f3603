namespace Kelmora.Missions;

/// <summary>A thing that acts on a change of its own state, after its listeners were told.</summary>
public interface IActivatableCallbacks : IActivatable
{
    void NotifyActivatedChanged(bool activated, bool isUserAction);
}
