using Kelmora.Engine.Graphics;

namespace Kelmora.Input;

/// <summary>The view of a camera object, which itself draws nothing.</summary>
public sealed class RawCamera(Camera camera) : ICameraProvider, ICameraRedirect
{
    public readonly Camera Camera = camera;
    public readonly CameraModifierStack? Modifiers = camera.Get<CameraModifierStack>();

    public float Depth => Camera.Depth;
    object ICameraRedirect.Reference => Camera;

    /// <summary>The present view of the camera; the default value once the camera is gone.</summary>
    public CameraData GetCamera()
    {
        if (!Camera.IsAlive())
            return default;
        var data = new CameraData(Camera);
        if (Modifiers.IsAlive())
            Modifiers.ApplyModifiers(ref data);
        return data;
    }
}
