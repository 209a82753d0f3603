namespace Kelmora.Input;

/// <summary>Describes a view that can be put on the camera stack.</summary>
public interface ICameraProvider
{
    /// <summary>Views with a higher depth cover those with a lower one.</summary>
    float Depth { get; }

    CameraData GetCamera();
}
