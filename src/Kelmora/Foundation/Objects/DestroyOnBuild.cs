namespace Kelmora.Foundation;

/// <summary>Switches its object off when the object is created.</summary>
public sealed class DestroyOnBuild : Component
{
    protected override void OnCreate() => SceneObject.Active = false;
}
