namespace Kelmora.Units;

/// <summary>Soldiers inside are hidden and safe: a beacon, a vehicle.</summary>
public interface IGarrisonTarget;
