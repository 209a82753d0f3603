namespace Kelmora.Foundation;

/// <summary>Switches its object off for good when that wakes.</summary>
public sealed class DestroyOnBuild : Component
{
    protected override void OnCreate() => SceneObject.Active = false;
}
