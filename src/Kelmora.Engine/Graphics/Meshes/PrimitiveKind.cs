namespace Kelmora.Engine.Graphics;

/// <summary>The shapes that the indices of a sub-mesh describe.</summary>
public enum PrimitiveKind { Triangles, Lines, LineStrip, Points }
