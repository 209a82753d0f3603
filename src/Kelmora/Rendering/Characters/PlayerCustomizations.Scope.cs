using Kelmora.Foundation;

namespace Kelmora.Rendering;

public partial class PlayerCustomizations
{
    /// <summary>Changes to the items of a look.</summary>
    public readonly struct Scope : IDisposable
    {
        private readonly StaticList<CustomizableItem?> items;
        private readonly int hash;

        public Scope(PlayerCustomizations customizations)
        {
            Customizations = customizations;
            items = default;
            customizations.GetItems(items.Items);
            hash = HashOf(items.Items);
        }

        public PlayerCustomizations Customizations { get; }

        /// <summary>False when it is worn already.</summary>
        public bool Add(CustomizableItem item)
        {
            if (items.Contains(item))
                return false;
            items.Add(item);
            return true;
        }

        public bool Remove(CustomizableItem item) => items.Remove(item);

        public bool AddRemove(CustomizableItem item, bool enable) => enable ? Add(item) : Remove(item);

        public void Dispose()
        {
            if (HashOf(items.Items) != hash)
                Customizations.SetItems(items.Items);
            items.Dispose();
        }
    }
}
