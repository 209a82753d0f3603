namespace Kelmora.Input;

/// <summary>Changes a composed view before it is shown. It may remove itself in the call.</summary>
public interface ICameraModifier
{
    void Apply(ref CameraData camera);
}
