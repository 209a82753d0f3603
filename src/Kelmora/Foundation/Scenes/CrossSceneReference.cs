namespace Kelmora.Foundation;

/// <summary>Refers to a component of any class in another scene, by its name.</summary>
public readonly record struct CrossSceneReference(SceneReference Scene, string? ObjectName)
{
    public override string ToString() => $"{Scene}: {ObjectName}";
}
