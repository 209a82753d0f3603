namespace Kelmora.Bases;

/// <summary>Upgrades of bases that take time.</summary>
public class UpgradeSystem : SystemBase;
