namespace Kelmora;

/// <summary>A mark that an object may carry. Nothing reads it: what is saved is listed in <c>World.Saving.cs</c>.</summary>
public sealed class WorldPersistence : Component;
