namespace Kelmora.Engine.Graphics;

/// <summary>How the indices of a sub-mesh are read.</summary>
public enum PrimitiveKind { Triangles, Lines, LineStrip, Points }
