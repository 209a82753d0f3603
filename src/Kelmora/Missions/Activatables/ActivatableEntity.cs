using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>An entity with one lasting state: a switch, a door, a thing to find.</summary>
public class ActivatableEntity : MonoEntity, IActivatableCallbacks, ISerializable
{
    private ActivatableComponent _activatable;

    public ActivatableEntity() => _activatable.Initialise(this);

    public virtual bool IsActivated => _activatable.IsActivated;

    public virtual void SetActivated(bool activated) => _activatable.SetActivated(activated, isUserAction: true);
    public virtual void RegisterListener(IActivatableListener listener, bool enable) => _activatable.RegisterListener(listener, enable);

    /// <param name="isUserAction">True when the change happens now; false when a save is read, so that nothing should be seen or heard of
    /// it.</param>
    public virtual void NotifyActivatedChanged(bool activated, bool isUserAction) { }

    public void AppendState(ref uint value, ref int bitIndex) => _activatable.AppendState(ref value, ref bitIndex);
    public bool ReadState(uint value, ref int bitIndex) => _activatable.ReadState(value, ref bitIndex);
    public virtual void Serialize(JBScope scope) => _activatable.Serialize(scope);
}
