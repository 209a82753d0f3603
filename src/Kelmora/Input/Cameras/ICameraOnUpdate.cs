namespace Kelmora.Input;

/// <summary>Hears when the camera has moved.</summary>
public interface ICameraOnUpdate
{
    void CameraUpdated(CameraManagerZombies manager);
}
