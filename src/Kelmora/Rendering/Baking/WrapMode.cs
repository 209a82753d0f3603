namespace Kelmora.Rendering;

/// <summary>What an animation does behind its end. The numbers are those that bundles carry.</summary>
public enum WrapMode { Default = 0, Once = 1, Loop = 2, PingPong = 4, ClampForever = 8 }
