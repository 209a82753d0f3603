using Kelmora.Engine.Graphics;

namespace Kelmora.Input;

/// <summary>A view as it was once.</summary>
public sealed class FixedCamera : ICameraProvider, ICameraRedirect
{
    public readonly CameraData Data;

    public FixedCamera(CameraData data) => Data = data;

    public FixedCamera(Camera camera) : this(new CameraData(camera)) => Reference = camera;

    public FixedCamera(ICameraProvider camera) : this(camera.GetCamera()) => Reference = camera;

    public object? Reference { get; }
    public float Depth { get; init; }

    public CameraData GetCamera() => Data;
}
