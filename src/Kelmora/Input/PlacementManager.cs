namespace Kelmora.Input;

/// <summary>Places new buildings.</summary>
[StandIn]
public class PlacementManager : Component;
