using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Interface;

/// <summary>
/// The root of an interface: a rectangle as large as the screen, measured in units. In both directions it has at least
/// as many units as <see cref="ReferenceSize"/>, so a page arranged for that size isn't cut off in wide or tall
/// windows.
/// </summary>
/// <remarks>
/// A canvas inside another one is an ordinary rectangle of that canvas, but its <see cref="SortOrder"/> can place its
/// contents above or below other canvases. It uses the size, mode and camera of the outermost canvas.
/// </remarks>
[FrameOrder(EngineOrders.Canvases)]
public sealed class Canvas : Component
{
    private static readonly List<Canvas> Live = [];
    private static IDisposable? _front;
    private static IDisposable? _backdrop;

    [Authored] private int? _sortOrder;
    private Canvas? _outer;
    private float _scaleFactor = 1;
    private (int Width, int Height, Vector2 Reference, CanvasMode Mode, Matrix View) _fitted;

    public Canvas() => Page = new CanvasPage(this);

    /// <summary>The live canvases in the order in which they are drawn.</summary>
    public static IReadOnlyList<Canvas> All => Live;

    /// <summary>The size in units for which pages are arranged.</summary>
    [Authored]
    public Vector2 ReferenceSize { get; set => Change(ref field, value); } = new(1920, 1080);

    [Authored]
    public CanvasMode Mode { get; set => Change(ref field, value); }

    /// <summary>The camera for camera mode. While it is null, the canvas is an overlay.</summary>
    [Authored]
    public Camera? Camera { get; set => Change(ref field, value); }

    /// <summary>The distance of the canvas from the camera, in world units.</summary>
    [Authored]
    public float PlaneDistance { get; set => Change(ref field, value); } = 100;

    /// <summary>
    /// Canvases with a higher number are drawn over those with a lower one. Until it is set, a canvas is drawn right
    /// after the one that contains it.
    /// </summary>
    public int SortOrder
    {
        get => _sortOrder ?? _outer?.SortOrder ?? 0;
        set
        {
            if (_sortOrder == value)
                return;
            _sortOrder = value;
            PageChanges.Count++;
            if (Live.Remove(this))
                Insert();
        }
    }

    /// <summary>The number of screen pixels per unit.</summary>
    public float ScaleFactor => Outermost._scaleFactor;

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The camera that shows the canvas; null for an overlay.</summary>
    public Camera? ActiveCamera => Outermost is { Mode: CanvasMode.Camera, Camera: { } camera } && camera.IsAlive() ? camera : null;

    /// <summary>The outermost of the canvases that contain this one, or this canvas itself.</summary>
    public Canvas Outermost => _outer?.Outermost ?? this;

    internal CanvasPage Page { get; }

    internal Vector2 ScreenSize => new(Outermost._fitted.Width, Outermost._fitted.Height);

    /// <summary>The ray from the viewer through a pixel of the screen.</summary>
    public Ray ScreenRay(Vector2 screen) =>
        ActiveCamera is { } camera ? camera.ScreenRay(screen) : new Ray(new Vector3(screen, -10_000), Vector3.UnitZ);

    public Vector2 WorldToScreen(Vector3 world) => (ActiveCamera is { } camera ? camera.WorldToScreen(world) : world).AsVector2();

    /// <summary>
    /// Converts a pixel of the screen to a point in the space of a rectangle on this canvas. Returns false when the
    /// rectangle is seen exactly from its edge.
    /// </summary>
    public bool ScreenToLocal(RectTransform rect, Vector2 screen, out Vector2 local) => rect.TryGetLocalPoint(ScreenRay(screen), out local);

    public Vector2 LocalToScreen(RectTransform rect, Vector2 local) => WorldToScreen(rect.LocalToWorld.Point(new(local, 0)));

    /// <summary>The rectangle on the screen, in pixels and not turned, around a rectangle on this canvas.</summary>
    public Rect ScreenRect(RectTransform rect)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        foreach (ref var corner in corners)
            corner = new(WorldToScreen(corner), 0);
        return Rect.Around(corners);
    }

    protected override void OnCreate()
    {
        FindOuter();
        Fit();
    }

    protected override void OnEnable()
    {
        FindOuter();
        Fit();
        Insert();
        PageChanges.Count++;
        if (_front is not null)
            return;
        var pass = new InterfacePass();
        _front = RenderPasses.Add(pass);
        _backdrop = RenderPasses.Add(new BackdropPass(pass));
    }

    protected override void OnDisable()
    {
        Live.Remove(this);
        PageChanges.Count++;
        if (Live.Count > 0)
            return;
        _front?.Dispose();
        _backdrop?.Dispose();
        _front = _backdrop = null;
    }

    protected override void OnParentChanged()
    {
        FindOuter();
        Fit();
    }

    protected override void OnFrame() => Fit();

    /// <summary>Adapts the canvas to the present size of the screen and the placement of the camera.</summary>
    internal void Fit()
    {
        if (_outer is not null)
        {
            _outer.Fit();
            return;
        }
        var camera = ActiveCamera;
        var now = (InputState.ScreenWidth, InputState.ScreenHeight, ReferenceSize, Mode, camera?.ViewProjection ?? default);
        if (_fitted == now)
            return;
        _fitted = now;
        var screen = ScreenSize;
        _scaleFactor = MathF.Min(screen.X / ReferenceSize.X, screen.Y / ReferenceSize.Y);

        var rect = RectTransform;
        rect.SetAnchors(Vector2.Zero, Vector2.Zero);
        rect.Pivot = new(0.5f, 0.5f);
        rect.SizeDelta = screen / _scaleFactor;
        if (camera is null)
        {
            rect.LocalScale = new Vector3(_scaleFactor);
            rect.LocalRotation = Quaternion.Identity;
            rect.LocalPosition = new Vector3(screen / 2, 0);
        }
        else
        {
            var halfHeight = camera.IsOrthographic
                ? camera.OrthographicSize
                : MathF.Tan(camera.FieldOfView * 0.5f * Scalar.ToRadians) * PlaneDistance;
            rect.LocalScale = new Vector3(2 * halfHeight / rect.SizeDelta.Y);
            rect.Rotation = camera.Transform.Rotation;
            rect.Position = camera.Transform.Position + camera.Transform.Forward * PlaneDistance;
        }
    }

    private void FindOuter() => _outer = Transform.Parent?.SceneObject.GetAbove<Canvas>();

    private void Insert()
    {
        var index = Live.Count;
        while (index > 0 && Live[index - 1].SortOrder > SortOrder)
            index--;
        Live.Insert(index, this);
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _fitted = default;
        if (SceneObject is { IsLive: true })
            Fit();
    }
}
