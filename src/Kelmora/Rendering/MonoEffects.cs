namespace Kelmora.Rendering;

/// <summary>Lets entities flash.</summary>
[StandIn]
public class MonoEffects : Component;
