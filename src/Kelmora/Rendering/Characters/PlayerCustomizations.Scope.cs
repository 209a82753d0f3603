/*
 * Edits a copy of a look's items and writes it back in one go. The constructor fills the list and
 * takes its hash, Add and Remove change only that list, and Dispose passes it to SetItems if the
 * hash differs.
 */
using Kelmora.Foundation;

namespace Kelmora.Rendering;

public partial class PlayerCustomizations
{
    /// <summary>Changes the items of a look. The changes are applied on disposal.</summary>
    public readonly struct Scope : IDisposable
    {
        private readonly StaticList<CustomizableItem?> _items;
        private readonly int _hash;

        public Scope(PlayerCustomizations customizations)
        {
            Customizations = customizations;
            _items = default;
            customizations.GetItems(_items.Items);
            _hash = HashOf(_items.Items);
        }

        public PlayerCustomizations Customizations { get; }

        /// <summary>Adds an item. False when it is worn already.</summary>
        public bool Add(CustomizableItem item)
        {
            if (_items.Contains(item))
                return false;
            _items.Add(item);
            return true;
        }

        public bool Remove(CustomizableItem item) => _items.Remove(item);

        public bool AddRemove(CustomizableItem item, bool enable) => enable ? Add(item) : Remove(item);

        public void Dispose()
        {
            // The hash depends on order and skips null entries: ids 1 and 2 give 1 * 51 + 2 = 53,
            // but 103 when swapped.
            if (HashOf(_items.Items) != _hash)
                Customizations.SetItems(_items.Items);
            _items.Dispose();
        }
    }
}
