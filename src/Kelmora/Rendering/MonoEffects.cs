namespace Kelmora.Rendering;

/// <summary>Lets entities flash.</summary>
public class MonoEffects : Component;
