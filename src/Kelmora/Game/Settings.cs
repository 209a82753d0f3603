using Kelmora.Foundation;

namespace Kelmora;

/// <summary>What the player has chosen.</summary>
[StandIn]
public class Settings : Singleton<Settings>
{
    public static bool IsCameraShakeOn => Instance?.GetCameraShake() ?? true;

    public virtual bool GetCameraShake() => true;

    /// <summary>Whether a drag over free ground pulls the land along.</summary>
    public virtual bool GetCameraDrag() => false;
}
