namespace Kelmora.Menus;

/// <summary>Has one item that is shown before all others.</summary>
public interface IEntityWithStoreHeroItem
{
    StoreItemPair StoreHeroItem { get; }
}
