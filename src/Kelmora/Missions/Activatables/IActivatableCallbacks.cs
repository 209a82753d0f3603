namespace Kelmora.Missions;

/// <summary>Acts on a change of its own state, after everybody else was told.</summary>
public interface IActivatableCallbacks : IActivatable
{
    void NotifyActivatedChanged(bool activated, bool isUserAction);
}
