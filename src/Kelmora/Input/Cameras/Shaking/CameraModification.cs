using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>
/// Offsets the view by the local position and rotation of this object. The offset can fade while the player moves the
/// view.
/// </summary>
public sealed class CameraModification : Component
{
    private static readonly Vector2 Middle = new(0.5f);

    public Camera Camera = null!;
    public bool EnableInteractiveIntensity;

    private CameraModifier_Offset _modifier = new();
    private float _intensity = 1;
    private Vector3 _oldFocus;

    /// <summary>
    /// Sets the share of the offset that is applied. What is taken away moves the camera itself, so that the view
    /// doesn't jump.
    /// </summary>
    public void SetIntensity(float value)
    {
        if (_intensity <= 0)
            return;
        value = MathF.Max(value, 0);
        Camera.Transform.LocalPosition += _modifier.Offset * ((_intensity - value) / _intensity);
        _intensity = value;
    }

    protected override void OnEnable()
    {
        _intensity = 1;
        _modifier = new CameraModifier_Offset();
        CameraManager.Instance?.AddModifier(_modifier);
    }

    protected override void OnDisable() => CameraManager.Instance?.RemoveModifier(_modifier);

    protected override void OnAfterFrame()
    {
        _modifier.Offset = Transform.LocalPosition * _intensity;
        _modifier.Rotation = Quaternion.Lerp(Quaternion.Identity, Transform.LocalRotation, Scalar.Clamp01(_intensity));
        if (!EnableInteractiveIntensity)
            return;
        var focus = Camera.ProjectViewportToWorld(Middle, Vector3.UnitY, 0);
        var moved = Vector3.Distance(focus, _oldFocus);
        var length = _modifier.Offset.Length();
        if (!_oldFocus.IsNear(default) && moved > 0 && length > 0)
            SetIntensity((1 - moved / length) * _intensity);
        _oldFocus = focus;
    }
}
