using Kelmora.Foundation;

namespace Kelmora.Store;

// Amounts that were delivered, but are still flying to the counter.
public abstract partial class ResourceItemBase : IReferencedByIdCollection<ResourceItemBase.Modifier, ResourceItemBase.ModifierReference>
{
    private static short _lastModifierId;

    private readonly List<Modifier> _modifiers = [];

    /// <summary>An amount that the counter adds gradually.</summary>
    public struct Modifier : IReferencableById
    {
        public short Id { get; set; }
        public float StartTime;
        public float Duration;
        public float Amount;

        internal readonly float Progress =>
            Duration > 0 ? Scalar.Clamp01((Clock.Time - StartTime) / Duration) : Clock.Time < StartTime ? 0 : 1;
    }

    /// <summary>Refers to a <see cref="Modifier"/>.</summary>
    public struct ModifierReference : IReferencedById, IDisposable
    {
        public ResourceItemBase? P;
        public int IdData { get; set; }

        public static ModifierReference None => default;

        public Modifier Get() => P is null ? default : P.Require(ref this);

        public void Set(Modifier modifier)
        {
            if (P is { } item && item.RequireIndex(ref this) >= 0)
                item.Set(ref this, modifier);
        }

        /// <summary>
        /// Called when the amount has reached the counter, which shows the rest of it within the duration.
        /// </summary>
        public void End(float duration, float delay)
        {
            if (P is not { } item || item.RequireIndex(ref this) < 0)
                return;
            var modifier = Get();
            modifier.StartTime = MathF.Min(modifier.StartTime, Clock.Time + delay);
            modifier.Duration = duration;
            item.Set(ref this, modifier);
        }

        public void Dispose()
        {
            if (P is { } item && item.RequireIndex(ref this) is >= 0 and var index)
                item._modifiers.RemoveAt(index);
            this = default;
        }
    }

    public IList<Modifier> GetItems() => _modifiers;

    /// <summary>
    /// Hides an amount from the counter. After the delay, the counter adds it gradually over the duration.
    /// </summary>
    public ModifierReference CreateDisplayModifier(double amount, float duration, float delay)
    {
        var id = unchecked(++_lastModifierId);
        _modifiers.Add(new Modifier { Id = id, StartTime = Clock.Time + delay, Duration = duration, Amount = (float)amount });
        return new ModifierReference { P = this, IdData = ReferencedByIdExt.EncodeId(id, (short)(_modifiers.Count - 1)) };
    }

    /// <summary>The amount that the counter shows.</summary>
    public double GetDisplayAmount(bool floor = true)
    {
        var amount = Amount;
        for (var i = 0; i < _modifiers.Count; i++)
        {
            var progress = _modifiers[i].Progress;
            if (progress < 1)
                amount -= (1 - progress) * _modifiers[i].Amount;
            else
                _modifiers.RemoveAt(i--);
        }
        amount = Math.Max(0, amount);
        return floor ? Math.Floor(amount) : amount;
    }

    /// <summary>How recently an amount was spent, from 1 for just now down to 0.</summary>
    public float GetNegativeLerp()
    {
        var fresh = 0f;
        foreach (var modifier in _modifiers)
            if (modifier.Amount <= 0)
                fresh = MathF.Max(fresh, modifier.Duration == 0 ? 1 : 1 - modifier.Progress);
        return fresh;
    }
}
