namespace Kelmora.Foundation;

public static partial class ArrayExt
{
    /// <summary>Any element from <paramref name="from"/> to before <paramref name="to"/>, each as likely.</summary>
    public static T SelectRandom<T>(this IList<T> arr, int from = 0, int to = int.MaxValue) =>
        arr[Chance.Range(from, Math.Min(to, arr.Count))];
}
