using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Store;

/// <summary>The player's amount of one currency, and how much of it the counter shows.</summary>
public abstract partial class ResourceItemBase : Component, IFileId, IDynamicTextValue
{
    public Currency? Currency;

    /// <summary>The id in saves. Without one, the amount isn't saved.</summary>
    public string? FileId;

    public AudioClipBundle? Sound_Collect;
    public AudioClipBundle? Sound_Spend;
    public Transform? Visuals;
    public List<MultitudeVisuals> Multitudes = [];

    private float _lastConsumeTime = -1;
    private float _lastDeliverTime = -1;

    /// <summary>What a pile of the currency looks like from a certain amount on.</summary>
    public record struct MultitudeVisuals(Transform? Visuals, float Worth);

    string? IFileId.FileId => FileId;

    public Currency.DisplayData Display => Currency?.Display ?? new();
    public Currency.StateData Normal => Currency?.Normal ?? Currency.StateData.Default;
    public Currency.StateData Disabled => Currency?.Disabled ?? Currency.StateData.Default;
    public Currency.StateData NotAffordable => Currency?.NotAffordable ?? Currency.StateData.Default;

    public float TimeSinceConsume => Clock.UnscaledTime - _lastConsumeTime;
    public float TimeSinceDeliver => Clock.UnscaledTime - _lastDeliverTime;

    public abstract double Amount { get; }

    /// <summary>True when the player has got to know the currency. Until then the amount is negative.</summary>
    public virtual bool IsUnlocked => Amount >= 0;

    public virtual void ResetAmount() => SetAmount(0);
    public abstract void SetAmount(double value);

    /// <summary>Makes the currency known to the player. Returns false when it was known already.</summary>
    public abstract bool Unlock();

    public virtual bool CanAfford(double amount) => amount <= Amount;

    /// <summary>Takes up to this amount, and returns how much was taken.</summary>
    public abstract double Take(double amount);

    public abstract void Deliver(double amount);

    public void DeliverOne() => Deliver(1);

    /// <summary>Delivers an amount at once. The counter adds it gradually over the duration, after the delay.</summary>
    public ModifierReference Deliver(double amount, float duration, float delay)
    {
        Deliver(amount);
        return amount >= 0 && duration + delay >= 0 ? CreateDisplayModifier(amount, duration, delay) : ModifierReference.None;
    }

    /// <summary>Takes the whole amount. Returns false when there isn't enough.</summary>
    public bool TakeWhole(double amount) => Amount >= amount && Take(amount) == amount;

    /// <summary>The icon and colour of a price, which depend on whether the player can pay it.</summary>
    public Currency.StateData GetCostDisplayState(double cost)
    {
        var state = CanAfford(cost) ? Normal : NotAffordable;
        return state.Icon is null ? state with { Icon = Normal.Icon } : state;
    }

    public Currency.StateData GetCostDisplayState(ResourceSet cost) => GetCostDisplayState(cost.Amount);

    public void NotifyConsume() => _lastConsumeTime = Clock.UnscaledTime;
    public void NotifyDeliver() => _lastDeliverTime = Clock.UnscaledTime;

    /// <summary>Writes the amount to a save, or reads it from one.</summary>
    public static float Serialize(Serializer serializer, ResourceItemBase? item)
    {
        var amount = (float)(item?.Amount ?? 0);
        if (serializer.Serialize(ref amount) && float.IsFinite(amount))
            item?.SetAmount(amount);
        return amount;
    }

    public static implicit operator double(ResourceItemBase item) => item.Amount;

    string IDynamicTextValue.GetAsString() => TextExt.StringifyValue(GetDisplayAmount(), NumberFormat.Clicker);
    int IDynamicTextValue.GetHashCode() => TextExt.HashifyValue(GetDisplayAmount(), NumberFormat.Clicker);

    public override string ToString() => new ResourceSet(Currency, Amount).ToString();
}
