namespace Kelmora.Persistence;

/// <summary>The heroes of other players.</summary>
[StandIn]
public class MPNPCSystem : SystemBase;
