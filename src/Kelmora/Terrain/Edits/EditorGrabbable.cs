namespace Kelmora.Terrain;

/// <summary>Marks an object without a shape that tools let authors take hold of.</summary>
public sealed class EditorGrabbable : Component;
