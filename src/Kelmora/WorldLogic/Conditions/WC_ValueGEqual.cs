/*
 * Asks a WorldValue for its current number and compares it with Value, the number standing on the
 * left: Less means statistic < Value. It keeps no result of its own; while it has listeners, it
 * passes on each change that the statistic reports, whether or not the comparison turns out
 * differently.
 */
namespace Kelmora.WorldLogic;

/// <summary>Compares a number about the world with a fixed value.</summary>
public sealed class WC_ValueGEqual : WorldCondition
{
    public WorldValue? Statistic;
    public CompareFunction Comparison = CompareFunction.GreaterEqual;
    public int Value;

    public enum CompareFunction
    {
        Disabled = 0,
        Never = 1,
        Less = 2,
        Equal = 3,
        LessEqual = 4,
        Greater = 5,
        NotEqual = 6,
        GreaterEqual = 7,
        Always = 8,

        /// <summary>True when the number has any bit of the value.</summary>
        BitMaskAny = 9,

        /// <summary>True when the number has all bits of the value.</summary>
        BitMaskAll = 10,
    }

    /// <summary>
    /// A missing statistic counts as 0, so GreaterEqual with a Value of 0 is then true.
    /// </summary>
    public override Result GetResult(World world) => GetResultBool(Statistic?.ComputeValue() ?? 0);

    /// <summary>
    /// With Value 6 (binary 110) and a statistic of 2 (010), BitMaskAny is true as they share a
    /// bit, but BitMaskAll is false as bit 4 is missing. With Value 0, BitMaskAny is false and
    /// BitMaskAll true.
    /// </summary>
    public bool GetResultBool(int statistic) => Comparison switch
    {
        CompareFunction.Disabled or CompareFunction.Never => false,
        CompareFunction.Less => statistic < Value,
        CompareFunction.Equal => statistic == Value,
        CompareFunction.LessEqual => statistic <= Value,
        CompareFunction.Greater => statistic > Value,
        CompareFunction.NotEqual => statistic != Value,
        CompareFunction.GreaterEqual => statistic >= Value,
        CompareFunction.Always => true,
        CompareFunction.BitMaskAny => (statistic & Value) != 0,
        CompareFunction.BitMaskAll => (Value & ~statistic) == 0,
        _ => throw new NotImplementedException($"There is no comparison {Comparison}."),
    };

    protected override void BindListener(bool enable)
    {
        if (Statistic is null)
            return;
        if (enable)
            Statistic.OnValueChanged += Notify;
        else
            Statistic.OnValueChanged -= Notify;
    }

    private void Notify(WorldValue value) => NotifyValueChanged();
}
