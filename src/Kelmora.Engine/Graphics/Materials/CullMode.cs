namespace Kelmora.Engine.Graphics;

/// <summary>Which side of a triangle is left out.</summary>
public enum CullMode { Back, Front, None }
