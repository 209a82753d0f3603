namespace Kelmora.Input;

/// <summary>Selects things in the world.</summary>
[StandIn]
public class UXEntitySelectInteraction : UXGameInteraction;
