namespace Kelmora.Foundation;

/// <summary>Switches its object off when that wakes: for what only helps to author a scene.</summary>
public sealed class DisableOnAwake : Component
{
    /// <summary>Leaves the object on after all.</summary>
    public bool OnBuildOnly;

    protected override void OnCreate()
    {
        if (!OnBuildOnly)
            SceneObject.Active = false;
    }
}
