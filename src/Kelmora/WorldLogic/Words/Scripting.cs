namespace Kelmora.WorldLogic;

/// <summary>The words that scripts have for this game.</summary>
[StandIn]
public class Scripting : Component;
