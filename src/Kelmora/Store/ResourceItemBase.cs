using Kelmora.Foundation;

namespace Kelmora.Store;

/// <summary>How much of one currency the player holds.</summary>
public abstract class ResourceItemBase : Component, IFileId
{
    public Currency? Currency;
    public string? FileId;

    string? IFileId.FileId => FileId;

    public abstract double Amount { get; }

    /// <summary>A negative amount means that the currency is not revealed yet.</summary>
    public virtual bool IsUnlocked => Amount >= 0;

    public Color Normal => Currency?.Normal ?? Color.White;
    public Color NotAffordable => Currency?.NotAffordable ?? Color.White;

    public abstract void ResetAmount();
    public abstract void SetAmount(double value);
    public virtual bool CanAfford(double amount) => amount <= Amount;

    /// <summary>Takes what there is of it and tells how much that was.</summary>
    public abstract double Take(double amount);

    public abstract void Deliver(double amount);

    /// <summary>Delivers at once; the counter shows it rise over the duration, after the delay.</summary>
    public void Deliver(double amount, float duration, float delay)
    {
        Deliver(amount);
        if (amount >= 0 && duration + delay >= 0)
            CreateDisplayModifier(amount, duration, delay);
    }

    public virtual void CreateDisplayModifier(double amount, float duration, float delay) { }

    /// <summary>All or nothing.</summary>
    public bool TakeWhole(double amount) => Amount >= amount && Take(amount) == amount;

    public override string ToString() => new ResourceSet(Currency, Amount).ToString();
}
