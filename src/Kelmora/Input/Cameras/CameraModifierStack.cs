namespace Kelmora.Input;

/// <summary>Changes the view of the one camera beside it.</summary>
public sealed class CameraModifierStack : Component, ICameraModifierStack
{
    private readonly List<ICameraModifier> _cameraModifiers = [];

    public void AddModifier(ICameraModifier modifier) => _cameraModifiers.Add(modifier);
    public void RemoveModifier(ICameraModifier modifier) => _cameraModifiers.Remove(modifier);

    /// <summary>False when there is nothing to apply.</summary>
    public bool ApplyModifiers(ref CameraData camera)
    {
        if (_cameraModifiers.Count == 0)
            return false;
        CameraManager.ApplyModifiers(_cameraModifiers, ref camera);
        return true;
    }
}
