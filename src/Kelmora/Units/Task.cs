namespace Kelmora.Units;

/// <summary>An order that a unit carries out.</summary>
[StandIn]
public abstract class Task;
