using Kelmora.Engine.Graphics;

namespace Kelmora.Input;

/// <summary>A view that stays as it was when this was created.</summary>
public sealed class FixedCamera(CameraData data, object? reference = null) : ICameraProvider, ICameraRedirect
{
    public readonly CameraData Data = data;

    public FixedCamera(Camera camera) : this(new CameraData(camera), camera) { }

    public FixedCamera(ICameraProvider camera) : this(camera.GetCamera(), camera) { }

    public object? Reference { get; } = reference;
    public float Depth { get; init; }

    public CameraData GetCamera() => Data;
}
