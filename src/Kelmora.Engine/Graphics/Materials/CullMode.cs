namespace Kelmora.Engine.Graphics;

/// <summary>Which side of a triangle is not drawn.</summary>
public enum CullMode { Back, Front, None }
