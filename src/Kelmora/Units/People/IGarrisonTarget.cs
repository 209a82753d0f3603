namespace Kelmora.Units;

/// <summary>Marks a container in which soldiers are hidden and safe, such as a beacon or a vehicle.</summary>
public interface IGarrisonTarget;
