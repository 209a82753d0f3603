/*
 * Carries the outcome of a purchase with its tier and cost. Plain types convert to results, and +
 * attaches the cost.
 */
namespace Kelmora.Store;

/// <summary>The result of an attempt to buy an item.</summary>
public readonly record struct StorePurchaseResult(StorePurchaseResult.Types Type, int TierId = 0, ResourceSet Cost = default)
{
    /// <summary>
    /// Lies outside the named types, so it can't be mistaken for a decided result.
    /// </summary>
    private const Types Pending = (Types)(-1);

    public enum Types
    {
        /// <summary>
        /// Being 0, this is also the type of a default result; an undecided one must start from
        /// None.
        /// </summary>
        Success = 0,
        Failed = 1,
        BadCall = 2,
    }

    /// <summary>The result of a purchase that isn't decided yet.</summary>
    public static StorePurchaseResult None => new(Pending);
    public static StorePurchaseResult Success => new(Types.Success);
    public static StorePurchaseResult Failed => new(Types.Failed);
    public static StorePurchaseResult BadCall => new(Types.BadCall);

    public bool IsSuccess => Type == Types.Success;
    internal bool IsPending => Type == Pending;

    public static implicit operator StorePurchaseResult(Types type) => new(type);
    /// <summary>
    /// Replaces the cost and doesn't add to it.
    /// </summary>
    public static StorePurchaseResult operator +(StorePurchaseResult result, ResourceSet cost) => result with { Cost = cost };
}
