namespace Kelmora;

/// <summary>Runs the game's scripts.</summary>
public class Coordinator : Component;
