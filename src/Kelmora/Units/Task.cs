namespace Kelmora.Units;

/// <summary>An order that a unit carries out.</summary>
public abstract class Task;
