using Kelmora.Input;

namespace Kelmora.Rendering;

/// <summary>Turns its object all the time, or towards the camera, and can let it float up and down.</summary>
public sealed class SpinOnAxis : Component
{
    private const float BobHeight = 0.2f;
    private const float BobApart = 5;

    public Axes Axis = Axes.Z;

    /// <summary>Degrees per second.</summary>
    public float Speed = 10;

    public OtherActions Actions;

    private Vector3 _localPos;

    public enum Axes
    {
        X = 1,
        Y = 2,
        Z = 4,
    }

    [Flags]
    public enum OtherActions
    {
        None = 0,
        Bob = 1,
        FaceView = 2,
    }

    protected override void OnCreate() => _localPos = Transform.LocalPosition;

    protected override void OnAfterFrame()
    {
        var axis = Axis switch { Axes.X => Vector3.UnitX, Axes.Y => Vector3.UnitY, _ => Vector3.UnitZ };
        Transform.LocalRotation *= Turn.About(axis, Speed * Clock.FrameTime);
        if ((Actions & OtherActions.FaceView) != 0 && CameraManager.FindMainCamera() is { } camera)
            Transform.Rotation = camera.Transform.Rotation;
        if ((Actions & OtherActions.Bob) == 0)
            return;
        // Objects side by side float at different times.
        var late = _localPos.X * 100 / BobApart;
        late = (late - MathF.Floor(late)) * BobApart;
        Transform.LocalPosition = _localPos + Vector3.UnitY * (BobHeight * (float)Math.Sin(Clock.Now - late));
    }
}
