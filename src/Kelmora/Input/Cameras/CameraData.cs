using Kelmora.Engine.Graphics;

namespace Kelmora.Input;

/// <summary>
/// A view as a value: its position, rotation and lens, and how it clears the screen. The default value stands for no
/// view.
/// </summary>
public struct CameraData
{
    private const float MostShadowDistance = 100;

    public Vector3 Position;
    public Quaternion Rotation;

    /// <summary>The scale of the camera's object; 0 or less when there is no view.</summary>
    public Vector3 Scale;

    /// <summary>The angle from the bottom to the top of the view, in degrees.</summary>
    public float FOV;

    /// <summary>Half the height of an orthographic view, in world units.</summary>
    public float OrthoSize;

    public float Near;
    public float Far;
    public bool IsOrtho;
    public Color BGColor;
    public ClearMode ClearFlags;
    public int CullingMask;
    public float ShadowDistance;

    public CameraData(Camera camera)
    {
        Position = camera.Transform.Position;
        Rotation = camera.Transform.Rotation;
        Scale = camera.Transform.LocalScale;
        FOV = camera.ShownAngle;
        OrthoSize = camera.OrthographicSize;
        Near = camera.Near;
        Far = camera.Far;
        IsOrtho = camera.IsOrthographic;
        BGColor = camera.Background;
        ClearFlags = camera.Clear;
        CullingMask = camera.CullingMask;
        ShadowDistance = MathF.Min(Far, MostShadowDistance);
    }

    public static CameraData None => new()
    {
        Rotation = Quaternion.Identity,
        Scale = Vector3.One,
        FOV = 60,
        OrthoSize = 5,
        Near = 1,
        Far = 100,
        BGColor = Color.Black,
        ClearFlags = ClearMode.Color,
    };

    public readonly bool IsValid => Scale.X > 0;
    public readonly Vector3 Forward => Rotation.Rotate(Vector3.UnitZ);
    public readonly Vector3 Up => Rotation.Rotate(Vector3.UnitY);

    internal readonly float TanHalfFOV => MathF.Tan(FOV * Scalar.ToRadians / 2);

    public readonly Vector3 WorldToLocal(Vector3 point) => Quaternion.Inverse(Rotation).Rotate(point - Position);
    public readonly Vector3 LocalToWorld(Vector3 point) => Rotation.Rotate(point) + Position;

    public readonly Vector2 WorldToViewport(Vector3 point, float aspect) => WorldToViewportLocal(WorldToLocal(point), aspect);

    public readonly Vector2 WorldToViewportLocal(Vector3 point, float aspect)
    {
        var scale = 1 / (point.Z * TanHalfFOV * 2);
        return new(point.X / aspect * scale + 0.5f, point.Y * scale + 0.5f);
    }

    public readonly Vector3 ViewportPointToDirectionLocal(Vector2 viewport, float aspect) =>
        new((viewport.X - 0.5f) * aspect * 2 * TanHalfFOV, (viewport.Y - 0.5f) * 2 * TanHalfFOV, 1);

    public readonly Ray ViewportPointToRay(Vector2 viewport, float aspect) =>
        new(Position, Rotation.Rotate(ViewportPointToDirectionLocal(viewport, aspect)));

    /// <summary>
    /// Moves a camera towards this view. Values that can't be blended are only set when isGHalf is true.
    /// </summary>
    public readonly void Apply(Camera camera, float slerp, bool isGHalf)
    {
        var part = Scalar.Clamp01(slerp);
        var transform = camera.Transform;
        // At the end the position is set directly. Interpolating from one that is not a number would never give a number.
        transform.Position = part < 1 ? Vector3.Lerp(transform.Position, Position, part) : Position;
        transform.Rotation = Quaternion.Slerp(transform.Rotation, Rotation, part);
        transform.LocalScale = Vector3.Lerp(transform.LocalScale, Scale, part);
        camera.FieldOfView = Reciprocal(camera.FieldOfView, FOV, part);
        camera.OrthographicSize = Reciprocal(camera.OrthographicSize, OrthoSize, part);
        camera.Near = Scalar.Lerp(camera.Near, Near, part);
        camera.Far = Scalar.Lerp(camera.Far, Far, part);
        camera.Background = Color.Lerp(camera.Background, BGColor, part);
        if (!isGHalf)
            return;
        camera.IsOrthographic = IsOrtho;
        camera.Clear = ClearFlags;
        camera.CullingMask = CullingMask;
    }

    /// <summary>Interpolates 1 / size, so that what is shown grows evenly.</summary>
    internal static float Reciprocal(float from, float to, float lerp) => 1 / (1 / from + (1 / to - 1 / from) * lerp);
}
