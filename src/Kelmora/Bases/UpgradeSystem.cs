namespace Kelmora.Bases;

/// <summary>Upgrades of bases that take time.</summary>
[StandIn]
public class UpgradeSystem : SystemBase;
