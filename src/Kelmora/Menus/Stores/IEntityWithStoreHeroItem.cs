namespace Kelmora.Menus;

/// <summary>An entity with one item that is shown before all others.</summary>
public interface IEntityWithStoreHeroItem
{
    StoreItemPair StoreHeroItem { get; }
}
