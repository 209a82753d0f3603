namespace Kelmora.Engine.Graphics;

/// <summary>Whether a drawn object casts shadows, and whether it receives them.</summary>
[Flags]
public enum Shadows { None = 0, Cast = 1, Receive = 2, CastAndReceive = 3 }
