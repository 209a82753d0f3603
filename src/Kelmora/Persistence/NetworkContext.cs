namespace Kelmora.Persistence;

/// <summary>What the game knows of the heroes of other players.</summary>
public class NetworkContext : Component;
