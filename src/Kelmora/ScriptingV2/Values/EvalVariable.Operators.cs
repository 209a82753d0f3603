/*
 * Calculates and compares script values by trying conversions in a fixed order: both as int, then
 * both as double. The int step has to come first, because the double conversion also takes whole
 * numbers and would turn 7 / 2 into 3.5 instead of 3. If neither step fits, Add joins the texts,
 * Compare compares them, and the other arithmetic throws in Numbers. The implicit conversions of
 * the struct put each result into a pool.
 */
namespace Kelmora.ScriptingV2;

/// <content>
/// The operators. Whole numbers give a whole number, and other numbers are calculated as doubles. Values that are no
/// numbers can only be joined as text.
/// </content>
public readonly partial struct EvalVariable
{
    public static EvalVariable Add(EvalVariable a, EvalVariable b)
    {
        // Overflow wraps around: int.MaxValue + 1 gives int.MinValue.
        if (a.Convert(out int i) && b.Convert(out int j))
            return unchecked(i + j);
        if (a.Convert(out double x) && b.Convert(out double y))
            return x + y;
        return a.ToString() + b;
    }

    public static EvalVariable Sub(EvalVariable a, EvalVariable b)
    {
        if (a.Convert(out int i) && b.Convert(out int j))
            return unchecked(i - j);
        return Numbers(a, b, out var x, out var y, "-") ? x - y : Invalid;
    }

    public static EvalVariable Mul(EvalVariable a, EvalVariable b)
    {
        if (a.Convert(out int i) && b.Convert(out int j))
            return unchecked(i * j);
        return Numbers(a, b, out var x, out var y, "*") ? x * y : Invalid;
    }

    public static EvalVariable Div(EvalVariable a, EvalVariable b)
    {
        // Dividing by 0 gives 0 instead of an exception. The divisor -1 is handled apart because
        // int.MinValue / -1 throws even in unchecked code, while the negation wraps to
        // int.MinValue.
        if (a.Convert(out int i) && b.Convert(out int j))
            return j == 0 ? 0 : j == -1 ? unchecked(-i) : i / j;
        return Numbers(a, b, out var x, out var y, "/") ? x / y : Invalid;
    }

    public static EvalVariable Pow(EvalVariable a, EvalVariable b)
    {
        // The cast drops the fraction, so 2 to the power of -1 gives 0, not 0.5.
        if (a.Convert(out int i) && b.Convert(out int j))
            return (int)MathF.Pow(i, j);
        return Numbers(a, b, out var x, out var y, "power") ? MathF.Pow((float)x, (float)y) : Invalid;
    }

    public static EvalVariable Mod(EvalVariable a, EvalVariable b)
    {
        // A divisor of 0 leaves the dividend as it is. The remainder has the dividend's sign: -7 %
        // 3 gives -1.
        if (a.Convert(out int i) && b.Convert(out int j))
            return j == 0 ? i : j == -1 ? 0 : i % j;
        return Numbers(a, b, out var x, out var y, "modulus") ? x % y : Invalid;
    }

    /// <summary>
    /// Negative when a is smaller than b, 0 when both are equal, otherwise positive. A missing value,
    /// null, 0 and false are equal.
    /// </summary>
    public static int Compare(EvalVariable a, EvalVariable b)
    {
        // Swaps the sides so that the branch below only has to handle a null on the left.
        if (!a.IsNull && b.IsNull)
            return -Compare(b, a);

        if (a.IsNull)
        {
            if (!b.IsValid)
                return 0;
            if (b.Convert(out int whole))
                return 0.CompareTo(whole);
            if (b.Convert(out double number))
                return number > 0 ? -1 : number < 0 ? 1 : 0;
            if (b.IsObjectPool)
                return b.IsNull ? 0 : 1;
        }

        if (a.Convert(out int i) && b.Convert(out int j))
            return i.CompareTo(j);
        // NaN is neither smaller nor larger, so it gives 0 against any number here.
        if (a.Convert(out double x) && b.Convert(out double y))
            return x < y ? -1 : x > y ? 1 : 0;
        // The order is that of the character codes, so the text "10" comes before the number 9.
        return Math.Sign(string.CompareOrdinal(a.ToString(), b.ToString()));
    }

    /// <summary>The number of these two values that are true.</summary>
    public static int BoolCompare(EvalVariable a, EvalVariable b) => IsTrue(a) + IsTrue(b);

    private static int IsTrue(EvalVariable value)
    {
        // A value that can't be converted is logged and counts as false.
        if (!value.Convert(out bool isTrue))
            Log.Error($"Unable to convert {value} to bool");
        return isTrue ? 1 : 0;
    }

    /// <summary>
    /// Returns only when both values are numbers, and otherwise throws, so callers can rely on x
    /// and y.
    /// </summary>
    private static bool Numbers(EvalVariable a, EvalVariable b, out double x, out double y, string operation)
    {
        y = 0;
        if (a.Convert(out x) && b.Convert(out y))
            return true;

        throw new NotImplementedException($"There is no {operation} of {a} and {b}");
    }
}
