namespace Kelmora.Engine.Interface;

/// <summary>Names one raster: whose it is, and in which form and size.</summary>
internal readonly record struct AtlasKey(object Source, int Form, int Size);
