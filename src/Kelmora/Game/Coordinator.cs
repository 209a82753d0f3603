namespace Kelmora;

/// <summary>Runs the game's scripts.</summary>
[StandIn]
public class Coordinator : Component;
