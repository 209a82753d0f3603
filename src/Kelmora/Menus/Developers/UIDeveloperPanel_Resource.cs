using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>Gives the developer money of one kind.</summary>
public sealed class UIDeveloperPanel_Resource : Component
{
    private const double LeastShare = 0.25;
    private const double MoreCapacity = 10;

    public Currency? Currency;
    public int Amount = 100;

    /// <summary>What is limited gets more room instead.</summary>
    public void Deliver()
    {
        var item = Game.Instance?.Play.GetResource(Currency);
        if (item is ResourceItemCapped capped)
            capped.ForceSetCapacity(capped.Capacity + MoreCapacity);
        else
            item?.Deliver(Math.Max(Amount, item.Amount * LeastShare));
    }
}
