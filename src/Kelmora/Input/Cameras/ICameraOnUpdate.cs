namespace Kelmora.Input;

/// <summary>Is called after each update of the camera.</summary>
public interface ICameraOnUpdate
{
    void CameraUpdated(CameraManagerZombies manager);
}
