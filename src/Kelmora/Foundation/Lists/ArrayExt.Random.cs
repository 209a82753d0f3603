namespace Kelmora.Foundation;

public static partial class ArrayExt
{
    /// <summary>
    /// Returns a random element between the index <paramref name="from"/> (inclusive) and
    /// <paramref name="to"/> (exclusive).
    /// </summary>
    public static T SelectRandom<T>(this IList<T> arr, int from = 0, int to = int.MaxValue) =>
        arr[Chance.Range(from, Math.Min(to, arr.Count))];
}
