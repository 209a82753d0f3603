namespace Kelmora.Mathematics;

/// <summary>Noise that depends on its arguments alone, for worker threads too.</summary>
public static partial class CoherentNoise;
