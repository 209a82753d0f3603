using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// Shows the world from its object's position, along the object's forward axis. It draws in every frame while it is
/// live; when it is switched off, its rays, projections and planes can still be used.
/// </summary>
public sealed class Camera : Component
{
    private static readonly List<Camera> Live = [];

    /// <summary>The angle from the bottom to the top of the view, in degrees.</summary>
    public float FieldOfView = 60;

    /// <summary>
    /// In a view that is narrower than this, as width by height, the camera keeps its width and shows more above and below.
    /// </summary>
    public float LeastAspect;

    public bool IsOrthographic;

    /// <summary>Half the height of an orthographic view, in world units.</summary>
    public float OrthographicSize = 5;

    public float Near = 0.3f;
    public float Far = 1000;
    public ClearMode Clear = ClearMode.Sky;
    public Color Background = Color.Black;

    /// <summary>The layers that the camera shows, as one bit per layer.</summary>
    public int CullingMask = -1;

    /// <summary>Cameras with a lower depth draw first, and later ones draw over them.</summary>
    public float Depth;

    /// <summary>The texture that the camera draws into; null for the screen.</summary>
    public RenderTexture? Target;

    /// <summary>Whether effects such as bloom are applied to the camera's picture.</summary>
    public bool HasEffects;

    /// <summary>True to draw the depth first and give it to all shaders as "_CameraDepthTexture".</summary>
    public bool NeedsDepthTexture;

    /// <summary>The distance up to which the sun's shadows are drawn; 0 for no shadows.</summary>
    public float ShadowDistance = 100;

    /// <summary>
    /// The light used in place of the world's, or null. A portrait needs its own to be as bright at midnight as at
    /// noon.
    /// </summary>
    public Atmosphere? Atmosphere;

    /// <summary>True for the camera that <see cref="Main"/> returns.</summary>
    public bool IsMain;

    private Matrix? _projection;
    private Rect? _pixelRect;

    /// <summary>The live camera through which the player sees the world, or null.</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Live)
                if (camera.IsMain)
                    return camera;
            return null;
        }
    }

    /// <summary>The live cameras in the order in which they draw.</summary>
    public static IReadOnlyList<Camera> All => Live;

    /// <summary>
    /// The part of the target that the camera draws in, in pixels from the lower left corner. Until it is set, this is
    /// the whole target.
    /// </summary>
    public Rect PixelRect
    {
        get => _pixelRect ?? new Rect(0, 0, TargetWidth, TargetHeight);
        set => _pixelRect = value;
    }

    public void ResetPixelRect() => _pixelRect = null;

    public float Aspect => PixelRect is { Width: > 0, Height: > 0 } rect ? rect.Width / rect.Height : 1;

    /// <summary>The <see cref="FieldOfView"/>, or more where the view is narrower than <see cref="LeastAspect"/>.</summary>
    public float ShownAngle => Aspect >= LeastAspect
        ? FieldOfView : 2 * Scalar.ToDegrees * MathF.Atan(MathF.Tan(FieldOfView / 2 * Scalar.ToRadians) * LeastAspect / Aspect);

    /// <summary>
    /// Computed from the fields above, unless another projection is set. The camera looks along -z, and depth runs from
    /// -1 to 1.
    /// </summary>
    public Matrix Projection
    {
        get => _projection ?? (IsOrthographic
            ? Matrix.Orthographic(-OrthographicSize * Aspect, OrthographicSize * Aspect, -OrthographicSize, OrthographicSize, Near, Far)
            : Matrix.Perspective(ShownAngle, Aspect, Near, Far));
        set => _projection = value;
    }

    public void ResetProjection() => _projection = null;

    /// <summary>The matrix from the world to the camera. The scale of the camera's object is ignored.</summary>
    public Matrix WorldToCamera =>
        Matrix.Scaled(new(1, 1, -1)) * Matrix.Rotated(Quaternion.Inverse(Transform.Rotation)) * Matrix.Moved(-Transform.Position);

    public Matrix ViewProjection => Projection * WorldToCamera;

    internal int TargetWidth => Target?.Width ?? InputState.ScreenWidth;
    internal int TargetHeight => Target?.Height ?? InputState.ScreenHeight;

    /// <summary>
    /// The planes around the view: left, right, bottom, top, near, far, with normals that point inward.
    /// </summary>
    public void GetPlanes(Span<Plane> planes) => Frustum.GetPlanes(ViewProjection, planes);

    /// <summary>
    /// Where a point of the world is seen: x and y run from 0 to 1 from the lower left corner of the view, and z is the
    /// distance along the camera's forward axis.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var view = WorldToCamera.Point(world);
        var clip = Projection.Project(view);
        return new(clip.X * 0.5f + 0.5f, clip.Y * 0.5f + 0.5f, -view.Z);
    }

    /// <summary>
    /// The point of the world that is seen at x and y of the view, 0 to 1, at the distance z along the camera's forward
    /// axis.
    /// </summary>
    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        var (near, far) = ThroughViewport(new(viewport.X, viewport.Y));
        var depth = far.Z == near.Z ? 0 : (-viewport.Z - near.Z) / (far.Z - near.Z);
        return CameraToWorld(near + (far - near) * depth);
    }

    public Vector3 WorldToScreen(Vector3 world)
    {
        var viewport = WorldToViewport(world);
        var rect = PixelRect;
        return new(rect.X + viewport.X * rect.Width, rect.Y + viewport.Y * rect.Height, viewport.Z);
    }

    public Vector3 ScreenToWorld(Vector3 screen) => ViewportToWorld(new(ScreenToViewport(new(screen.X, screen.Y)), screen.Z));

    public Vector2 ScreenToViewport(Vector2 screen) => (screen - PixelRect.Min) / PixelRect.Size;

    /// <summary>
    /// The ray from the near plane into the world through a point of the view, 0 to 1 in both directions.
    /// </summary>
    public Ray ViewportRay(Vector2 viewport)
    {
        var (near, far) = ThroughViewport(viewport);
        return new(CameraToWorld(near), Transform.Rotation.Rotate((far - near) * new Vector3(1, 1, -1)));
    }

    /// <summary>The ray from the near plane into the world through a pixel.</summary>
    public Ray ScreenRay(Vector2 screen) => ViewportRay(ScreenToViewport(screen));

    protected override void OnEnable() => Live.Add(this);
    protected override void OnDisable() => Live.Remove(this);

    /// <summary>Sorts the live cameras by their depth; equal ones keep their order.</summary>
    internal static void Sort()
    {
        for (var i = 1; i < Live.Count; i++)
            for (var j = i; j > 0 && Live[j - 1].Depth > Live[j].Depth; j--)
                (Live[j - 1], Live[j]) = (Live[j], Live[j - 1]);
    }

    private (Vector3 Near, Vector3 Far) ThroughViewport(Vector2 viewport)
    {
        var inverse = Projection.Inverse;
        var at = viewport * 2 - Vector2.One;
        return (inverse.Project(new(at, -1)), inverse.Project(new(at, 1)));
    }

    private Vector3 CameraToWorld(Vector3 view) => Transform.Position + Transform.Rotation.Rotate(view * new Vector3(1, 1, -1));
}
