namespace Kelmora.Missions;

/// <summary>An entity with one lasting state: a switch, a door, a thing to find.</summary>
[StandIn]
public class ActivatableEntity : MonoEntity, IActivatableCallbacks
{
    private ActivatableComponent _activatable;

    public ActivatableEntity() => _activatable.Initialise(this);

    public bool IsActivated => _activatable.IsActivated;

    public virtual void SetActivated(bool activated) => _activatable.SetActivated(activated, isUserAction: true);
    public virtual void RegisterListener(IActivatableListener listener, bool enable) => _activatable.RegisterListener(listener, enable);
    public virtual void NotifyActivatedChanged(bool activated, bool isUserAction) { }
}
