namespace Kelmora.Engine.Graphics;

/// <summary>What a drawn thing has to do with the sun's shadows.</summary>
[Flags]
public enum Shadows { None = 0, Cast = 1, Receive = 2, CastAndReceive = 3 }
