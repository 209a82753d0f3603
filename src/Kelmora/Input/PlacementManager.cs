namespace Kelmora.Input;

/// <summary>Places new buildings.</summary>
public class PlacementManager : Component;
