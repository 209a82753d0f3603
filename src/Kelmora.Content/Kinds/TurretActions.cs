using Kelmora.Menus;
using Kelmora.Store;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The actions for a turret that is carried. The upgrade also computes the prices of the turret store.
/// </summary>
public static class TurretActions
{
    /// <summary>Half the price in gems of a turret that is one below the best.</summary>
    private const int GemsBase = 15;

    public static TA_Delete Delete => Assets.Find<TA_Delete>("Delete turret")!;
    public static TA_Info Info => Assets.Find<TA_Info>("Turret info")!;
    public static TA_Upgrade Upgrade => Assets.Find<TA_Upgrade>("Upgrade turret")!;

    internal static void Make()
    {
        Assets.Add(new TA_Delete { Name = "Delete turret" });
        Assets.Add(new TA_Info { Name = "Turret info" });
        Assets.Add(new TA_Upgrade { Name = "Upgrade turret", PremiumCostBase = new(Assets.Find<Currency>(Money.Gems), GemsBase) });
    }
}
