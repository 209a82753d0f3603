using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>The values of a base at one of its levels.</summary>
public sealed class BaseSegmentConfiguration : Asset
{
    public int SupplyUsage;
    public int CoreHP;
    public int WallHP;
    public float TurretBonusDamage;

    /// <summary>Seconds that the upgrade to this level takes.</summary>
    public float UpgradeDuration = 30;

    /// <summary>True to hide the buttons of the base bar.</summary>
    public bool DisableButtons;

    public ResourceSet PassiveIncomePerMinute;
}
