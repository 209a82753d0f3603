namespace Kelmora.Foundation;

/// <summary>A component of another scene by name, of any class.</summary>
public readonly record struct CrossSceneReference(SceneReference Scene, string? ObjectName)
{
    public override string ToString() => $"{Scene}: {ObjectName}";
}
