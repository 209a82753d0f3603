/*
 * Reads the amount from the running game and, while bound, polls it on each update, notifying only
 * when the whole number differs from the last one seen.
 */
using Kelmora.Store;

namespace Kelmora.WorldLogic;

/// <summary>The player's amount of a currency, as a whole number.</summary>
public sealed class WV_ResourceAmount : WorldValue, IUpdatable
{
    public Currency? Currency;

    private Updatables.Reference _updateBinding;
    private int _valueCache;

    public override int ComputeValue()
    {
        var amount = (float)(Game.Instance is { Play: { } play } ? play.GetResource(Currency)?.Amount ?? 0 : 0);
        // The fraction is cut off, so 12.9 gives 12; negative amounts give 0.
        return amount > 0 ? (int)MathF.Min(amount, int.MaxValue) : 0;
    }

    public void OnUpdate()
    {
        var value = ComputeValue();
        if (value == _valueCache)
            return;
        _valueCache = value;
        NotifyValueChanged();
    }

    public override void Destroy()
    {
        _updateBinding.Dispose();
        base.Destroy();
    }

    protected override void BindListener(bool enable)
    {
        // Released first in both cases, so binding again can't leave an earlier registration
        // behind.
        _updateBinding.Dispose();
        if (enable && Game.Instance is { Play: { } play })
            _updateBinding = play.OnUpdate.Register(0, this);
    }
}
