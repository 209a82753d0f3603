namespace Kelmora.Persistence;

/// <summary>What the game knows of the heroes of other players.</summary>
[StandIn]
public class NetworkContext : Component;
