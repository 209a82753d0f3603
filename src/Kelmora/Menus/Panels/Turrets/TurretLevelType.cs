using Kelmora.Bases;

namespace Kelmora.Menus;

/// <summary>A turret at a level, as the store offers it.</summary>
/// <param name="TurretPrefab">The template of the turret.</param>
/// <param name="Level">The level within the turret's kind.</param>
public readonly record struct TurretLevelType(ETurret? TurretPrefab, int Level, TurretLevelType.PurchaseTypes PurchaseType)
{
    public enum PurchaseTypes
    {
        Invalid = 0,
        Currency = 1,
        Advert = 2,
    }

    public bool IsPurchasable => PurchaseType != PurchaseTypes.Invalid;
    public TurretType? Type => TurretPrefab?.Type;

    /// <summary>The type of payment doesn't count, so that a card stays the same when only that changes.</summary>
    public bool Equals(TurretLevelType other) =>
        ReferenceEquals(TurretPrefab, other.TurretPrefab) && Level == other.Level && IsPurchasable == other.IsPurchasable;

    public override int GetHashCode() => (TurretPrefab?.GetHashCode() ?? 0) + Level;
}
