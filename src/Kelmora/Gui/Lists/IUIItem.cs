namespace Kelmora.Gui;

/// <summary>Shows one element of a list. <see cref="Initialise"/> takes the element, fills the texts and switches the item on.</summary>
public interface IUIItem<ItemT>
{
    ItemT Item { get; }

    void Initialise(ItemT item);
}
