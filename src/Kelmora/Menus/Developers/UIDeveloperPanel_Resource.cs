using Kelmora.Store;

namespace Kelmora.Menus;

/// <summary>A button that gives the developer some money of one currency.</summary>
public sealed class UIDeveloperPanel_Resource : Component
{
    private const double LeastShare = 0.25;
    private const double MoreCapacity = 10;

    public Currency? Currency;
    public int Amount = 100;

    /// <summary>Adds money. For a currency with a limit, raises the limit instead.</summary>
    public void Deliver()
    {
        var item = Game.Instance?.Play.GetResource(Currency);
        if (item is ResourceItemCapped capped)
            capped.ForceSetCapacity(capped.Capacity + MoreCapacity);
        else
            item?.Deliver(Math.Max(Amount, item.Amount * LeastShare));
    }
}
