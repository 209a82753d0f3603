/*
 * Keeps an uncapped balance in one field whose sign also holds the unlocked state, so a negative
 * starting amount keeps the currency locked until something unlocks it.
 */
namespace Kelmora.Store;

/// <summary>The player's amount of a currency, without a limit.</summary>
public sealed class ResourceItem : ResourceItemBase
{
    public double StartingAmount;

    private double _amount;

    public override double Amount => _amount;

    public override void ResetAmount() => _amount = StartingAmount;
    public override void SetAmount(double value) => _amount = value;

    public override bool Unlock()
    {
        if (IsUnlocked)
            return false;
        _amount = 0;
        return true;
    }

    public override double Take(double amount)
    {
        // Taking 8 from a balance of 5 returns 5 and leaves 0.
        var taken = Math.Min(amount, _amount);
        _amount -= taken;
        NotifyConsume();
        return taken;
    }

    public override void Deliver(double amount)
    {
        // Clears a locked, negative balance first: delivering 5 to -1 gives 5, not 4.
        if (amount > 0)
            Unlock();
        _amount += amount;
        NotifyDeliver();
    }
}
