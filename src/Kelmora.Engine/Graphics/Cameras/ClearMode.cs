namespace Kelmora.Engine.Graphics;

/// <summary>What a camera clears in its rectangle before it draws.</summary>
public enum ClearMode { Sky = 1, Color = 2, Depth = 3, Nothing = 4 }
