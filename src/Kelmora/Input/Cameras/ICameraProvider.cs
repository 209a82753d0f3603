namespace Kelmora.Input;

/// <summary>Describes a view that can be put on the camera stack.</summary>
public interface ICameraProvider
{
    /// <summary>Higher ones cover lower ones.</summary>
    float Depth { get; }

    CameraData GetCamera();
}
