namespace Kelmora.Store;

/// <summary>
/// An amount in use and the capacity for it: the watts that buildings draw, the experience towards a level. A cost
/// is affordable while there is room for it.
/// </summary>
public sealed class ResourceItemCapped : ResourceItemBase
{
    private const double NotRevealed = -1;

    public float StartingCapacity;

    private double _registeredCapacity;
    private double _registeredAmount;
    private double? _baseCapacity;
    private double _amount = NotRevealed;

    /// <summary>Told of every change: its kind, and by how much.</summary>
    public event Action<Changes, double>? OnChanged;

    public enum Changes
    {
        None = 0,
        Reset = 1,
        Override = 2,
        Unlocked = 3,
        Amount = 4,
        Capacity = 5,
    }

    /// <summary>What there was from the beginning, and what is registered on top.</summary>
    public double Capacity => (_baseCapacity ?? StartingCapacity) + _registeredCapacity;

    public override double Amount => Math.Max(0, _amount);
    public double Remaining => Capacity - Amount;
    public override bool IsUnlocked => _amount >= 0;
    public bool IsCapped => Amount >= Capacity;

    /// <summary>Back to the starting capacity. What stands in the world keeps what it registered.</summary>
    public override void ResetAmount()
    {
        _baseCapacity = null;
        _amount = _registeredAmount > 0 ? _registeredAmount : NotRevealed;
        NotifyChanged(Changes.Reset, 0);
    }

    public override void SetAmount(double value)
    {
        _amount = value;
        NotifyChanged(Changes.Override, 0);
    }

    public override bool Unlock()
    {
        if (IsUnlocked)
            return false;
        _amount = 0;
        NotifyChanged(Changes.Unlocked, 0);
        return true;
    }

    /// <summary>Whether there is room for so much more.</summary>
    public override bool CanAfford(double amount) => amount <= Remaining;

    public override double Take(double amount)
    {
        var taken = Math.Min(amount, Amount);
        _amount -= taken;
        NotifyChanged(Changes.Amount, -taken);
        NotifyConsume();
        return taken;
    }

    /// <summary>As much as there is room for.</summary>
    public override void Deliver(double amount)
    {
        amount = Math.Min(amount, Remaining);
        if (amount > 0)
            Unlock();
        _amount += amount;
        NotifyChanged(Changes.Amount, amount);
        NotifyDeliver();
    }

    /// <summary>Something begins to use so much, or stops. It is not asked whether there is room.</summary>
    public void RegisterAmount(double amount, bool enable)
    {
        if (amount > 0)
            Unlock();
        var change = enable ? amount : -amount;
        _amount += change;
        _registeredAmount += change;
        NotifyChanged(Changes.Amount, change);
        NotifyConsume();
    }

    /// <summary>Something begins to provide so much, or stops.</summary>
    public void RegisterCapacity(double amount, bool enable)
    {
        if (amount > 0)
            Unlock();
        var change = enable ? amount : -amount;
        _registeredCapacity += change;
        NotifyChanged(Changes.Capacity, change);
        NotifyDeliver();
    }

    public void ForceSetCapacity(double value)
    {
        var change = value - Capacity;
        _baseCapacity = value - _registeredCapacity;
        NotifyChanged(Changes.Capacity, change);
        NotifyDeliver();
    }

    public void NotifyChanged(Changes change, double delta) => OnChanged.Each(listener => listener(change, delta));
}
