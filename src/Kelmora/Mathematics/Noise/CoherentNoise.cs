namespace Kelmora.Mathematics;

/// <summary>Noise that depends only on its arguments, so that worker threads can use it.</summary>
public static partial class CoherentNoise;
