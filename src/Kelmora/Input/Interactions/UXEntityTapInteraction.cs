namespace Kelmora.Input;

/// <summary>Taps things in the world.</summary>
[StandIn]
public class UXEntityTapInteraction : UXGameInteraction;
