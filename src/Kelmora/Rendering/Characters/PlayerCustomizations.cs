using Kelmora.Foundation;

namespace Kelmora.Rendering;

/// <summary>The look of one character.</summary>
[StandIn]
public class PlayerCustomizations : Asset, ISerializable
{
    private readonly List<CustomizableItem> _items = [];

    public bool IsClone { get; private set; }

    public PlayerCustomizations CloneSelf()
    {
        var copy = new PlayerCustomizations { Name = Name, IsClone = true };
        copy._items.AddRange(_items);
        return copy;
    }

    /// <summary>Whether the model changed.</summary>
    public virtual bool ApplyItems(CustomizableModel? model) => model.IsAlive();

    public Scope BeginScope() => new(this);

    public virtual void Serialize(JBScope scope) { }

    /// <summary>Changes to the items; they apply when it ends.</summary>
    public readonly struct Scope(PlayerCustomizations customizations) : IDisposable
    {
        public bool Add(CustomizableItem item)
        {
            if (customizations._items.Contains(item))
                return false;
            customizations._items.Add(item);
            return true;
        }

        public bool Remove(CustomizableItem item) => customizations._items.Remove(item);
        public bool AddRemove(CustomizableItem item, bool enable) => enable ? Add(item) : Remove(item);
        public void Dispose() { }
    }
}
