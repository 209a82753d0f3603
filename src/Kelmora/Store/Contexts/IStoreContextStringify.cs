namespace Kelmora.Store;

/// <summary>Tells the values of a store's state, for its cards.</summary>
public interface IStoreContextStringify
{
    /// <summary>None for a field that it does not have. A bonus is shown highlighted.</summary>
    string? StringifyFieldValue(string field, out bool isBonus);
}
