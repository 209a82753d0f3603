namespace Kelmora.Rendering;

/// <summary>What an animation does after its end. The values are stored in bundles.</summary>
public enum WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 }
