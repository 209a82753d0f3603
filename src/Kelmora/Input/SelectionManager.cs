namespace Kelmora.Input;

/// <summary>What the player has selected.</summary>
[StandIn]
public class SelectionManager : Component
{
    public virtual void SelectEntity(MonoEntity entity, bool append) { }
    public virtual void RemoveItem(MonoEntity entity) { }

    /// <summary>Another entity takes the place of a selected one.</summary>
    public virtual void Substitute(MonoEntity old, MonoEntity? item) { }

    public virtual bool ContainsItem(MonoEntity entity) => false;

    /// <summary>Changes made while it is open are told once, at its end.</summary>
    public readonly struct ChangeScope(SelectionManager? selection) : IDisposable
    {
        public void Dispose() => selection?.EndChange();
    }

    protected virtual void EndChange() { }
}
