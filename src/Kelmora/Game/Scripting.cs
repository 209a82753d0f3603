namespace Kelmora;

/// <summary>The words that scripts have for this game.</summary>
[StandIn]
public class Scripting : Component;
