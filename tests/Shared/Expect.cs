using System.Runtime.CompilerServices;

namespace Kelmora.Testing;

/// <summary>Compares two values, and names both in the message of a test that fails.</summary>
internal static class Expect
{
    public static void Less<T>(T actual, T limit, [CallerArgumentExpression(nameof(actual))] string name = "")
        where T : IComparisonOperators<T, T, bool> => Hold(actual < limit, name, actual, "less than", limit);

    public static void AtMost<T>(T actual, T limit, [CallerArgumentExpression(nameof(actual))] string name = "")
        where T : IComparisonOperators<T, T, bool> => Hold(actual <= limit, name, actual, "at most", limit);

    public static void More<T>(T actual, T limit, [CallerArgumentExpression(nameof(actual))] string name = "")
        where T : IComparisonOperators<T, T, bool> => Hold(actual > limit, name, actual, "more than", limit);

    public static void AtLeast<T>(T actual, T limit, [CallerArgumentExpression(nameof(actual))] string name = "")
        where T : IComparisonOperators<T, T, bool> => Hold(actual >= limit, name, actual, "at least", limit);

    private static void Hold<T>(bool isSo, string name, T actual, string relation, T limit)
    {
        if (!isSo)
            Assert.Fail($"{name} is {actual}, and should be {relation} {limit}.");
    }
}
