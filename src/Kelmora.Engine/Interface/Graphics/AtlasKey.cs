namespace Kelmora.Engine.Interface;

/// <summary>
/// Identifies a picture in the atlas by the sprite or font it comes from, and by the form and size in which it was
/// drawn.
/// </summary>
internal readonly record struct AtlasKey(object Source, int Form, int Size);
