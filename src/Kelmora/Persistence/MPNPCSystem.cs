namespace Kelmora.Persistence;

/// <summary>The heroes of other players.</summary>
public class MPNPCSystem : SystemBase;
