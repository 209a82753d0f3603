namespace Kelmora.Terrain;

/// <summary>Marks an object without a shape, so that tools let authors take hold of it.</summary>
public sealed class EditorGrabbable : Component;
