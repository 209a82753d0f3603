namespace Kelmora.Input;

/// <summary>Modifiers for the view of the camera on the same object.</summary>
public sealed class CameraModifierStack : Component, ICameraModifierStack
{
    private readonly List<ICameraModifier> _cameraModifiers = [];

    public void AddModifier(ICameraModifier modifier) => _cameraModifiers.Add(modifier);
    public void RemoveModifier(ICameraModifier modifier) => _cameraModifiers.Remove(modifier);

    /// <summary>Applies the modifiers; returns false when there are none.</summary>
    public bool ApplyModifiers(ref CameraData camera)
    {
        if (_cameraModifiers.Count == 0)
            return false;
        CameraManager.ApplyModifiers(_cameraModifiers, ref camera);
        return true;
    }
}
