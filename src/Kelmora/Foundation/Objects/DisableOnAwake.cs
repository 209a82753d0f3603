namespace Kelmora.Foundation;

/// <summary>
/// Switches its object off when the object is created. It is for objects that only help to author a scene.
/// </summary>
public sealed class DisableOnAwake : Component
{
    /// <summary>True to leave the object on.</summary>
    public bool OnBuildOnly;

    protected override void OnCreate()
    {
        if (!OnBuildOnly)
            SceneObject.Active = false;
    }
}
