namespace Kelmora.Store;

/// <summary>A store that can show the values of its state on the cards of its items.</summary>
public interface IStoreContextStringify
{
    /// <summary>
    /// Returns the value of a field as text, or null when the state has no such field. <paramref name="isBonus"/> is
    /// true for a value that was raised.
    /// </summary>
    string? StringifyFieldValue(string field, out bool isBonus);
}
