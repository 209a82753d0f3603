namespace Kelmora.Engine.Animation;

/// <summary>
/// How a track goes from one key to the next: evenly, slowly at both ends, or fast at first and slowly at the end.
/// </summary>
public enum KeyEase { Linear, Smooth, Out }
