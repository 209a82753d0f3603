namespace Kelmora.Missions;

/// <summary>A thing with one lasting state: opened, found, lit.</summary>
public interface IActivatable
{
    bool IsActivated { get; }
    void SetActivated(bool activated);
    void RegisterListener(IActivatableListener listener, bool enable);
}
