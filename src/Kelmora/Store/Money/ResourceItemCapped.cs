namespace Kelmora.Store;

/// <summary>
/// An amount with a capacity, such as the watts that buildings use, or the experience towards a level. A cost is
/// affordable when the remaining capacity is large enough.
/// </summary>
public sealed class ResourceItemCapped : ResourceItemBase
{
    private const double NotRevealed = -1;

    public float StartingCapacity;

    private double _registeredCapacity;
    private double _registeredAmount;
    private double? _baseCapacity;
    private double _amount = NotRevealed;

    /// <summary>Raised for every change. The arguments are the kind of change and the difference.</summary>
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

    /// <summary>The initial capacity, plus everything that was registered.</summary>
    public double Capacity => (_baseCapacity ?? StartingCapacity) + _registeredCapacity;

    public override double Amount => Math.Max(0, _amount);
    public double Remaining => Capacity - Amount;
    public override bool IsUnlocked => _amount >= 0;
    public bool IsCapped => Amount >= Capacity;

    /// <summary>
    /// Resets the capacity to its initial value. What buildings in the world have registered remains.
    /// </summary>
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

    /// <summary>True when the remaining capacity is large enough for this amount.</summary>
    public override bool CanAfford(double amount) => amount <= Remaining;

    public override double Take(double amount)
    {
        var taken = Math.Min(amount, Amount);
        _amount -= taken;
        NotifyChanged(Changes.Amount, -taken);
        NotifyConsume();
        return taken;
    }

    /// <summary>Adds the amount, or as much of it as the capacity allows.</summary>
    public override void Deliver(double amount)
    {
        amount = Math.Min(amount, Remaining);
        if (amount > 0)
            Unlock();
        _amount += amount;
        NotifyChanged(Changes.Amount, amount);
        NotifyDeliver();
    }

    /// <summary>Adds or removes an amount that something in the world uses. It may exceed the capacity.</summary>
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

    /// <summary>Adds or removes capacity that something in the world provides.</summary>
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
