namespace Kelmora.Input;

/// <summary>Moves and rotates a view.</summary>
public sealed class CameraModifier_Offset : ICameraModifier
{
    public Vector3 Offset;
    public Quaternion Rotation = Quaternion.Identity;

    public void Apply(ref CameraData camera)
    {
        camera.Position += Offset;
        camera.Rotation *= Rotation;
    }
}
