namespace Kelmora.Units;

/// <summary>The abilities that the player has bought.</summary>
[StandIn]
public class AbilityManager : Component;
