namespace Kelmora.Persistence;

/// <summary>What the game knows of the heroes of other players.</summary>
[StandIn]
public class NetworkContext : Component
{
    /// <summary>The player's own hero among them; none while he has none there.</summary>
    public string? UserId => null;
}
