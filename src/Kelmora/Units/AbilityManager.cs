namespace Kelmora.Units;

/// <summary>The abilities that the player has bought.</summary>
public class AbilityManager : Component;
