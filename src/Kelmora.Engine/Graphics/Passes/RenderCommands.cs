using Kelmora.Engine.Devices;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// The commands with which a <see cref="RenderPass"/> draws. They are carried out at once and in order, so a global
/// value that is set between two draws applies to the second. After the pass, the target and the view are as before.
/// </summary>
public sealed class RenderCommands
{
    // A texture that hasn't been used for this many frames probably has a size that is no longer needed.
    private const int KeptFrames = 60;

    private static readonly PropertyId SourceTexture = "_SourceTex";

    private readonly Mesh _triangle = FullScreenTriangle();
    private readonly Material _copy = new("Copy");
    private readonly PropertySet _blit = new();
    private readonly List<(RenderTexture Texture, int Frame)> _free = [];
    private ViewBlock _view;
    private RectInt _rect;
    private ViewBlock _current;
    private int _frame;

    internal RenderCommands() { }

    /// <summary>Draws into textures at once, between two frames, for tools.</summary>
    public static void Run(Action<RenderCommands> draw) => draw(new RenderCommands());

    /// <summary>
    /// The camera whose picture is being drawn; null at the start of the frame and for the interface.
    /// </summary>
    public Camera? Camera { get; private set; }

    /// <summary>
    /// The texture that the camera draws into, which effects can read and write; null when the screen itself is drawn
    /// on.
    /// </summary>
    public RenderTexture? Target { get; private set; }

    /// <summary>The part of the target that is drawn in, in pixels.</summary>
    public RectInt Rect => _rect;

    /// <summary>
    /// True when a pass has replaced the matrices of the renderer's instances, so that they have to be sent again.
    /// </summary>
    internal bool HasReplacedInstances { get; set; }

    private static GraphicsDevice Device => GraphicsDevice.Current;

    /// <summary>
    /// A temporary texture, to be given back with <see cref="Release"/>. Its content is undefined at first.
    /// </summary>
    public RenderTexture Take(int width, int height, bool depth = false, TextureFormat format = TextureFormat.Rgba8)
    {
        depth |= format == TextureFormat.Depth;
        for (var i = _free.Count - 1; i >= 0; i--)
        {
            var texture = _free[i].Texture;
            if (texture.Width != width || texture.Height != height || texture.HasDepth != depth || texture.Format != format)
                continue;
            _free.RemoveAt(i);
            return texture;
        }
        return new RenderTexture(width, height, depth, format, name: "Temporary");
    }

    public void Release(RenderTexture texture) => _free.Add((texture, _frame));

    /// <summary>
    /// Draws into another texture from here on, or into the screen. The view fills the whole of it; in the camera's own
    /// target, drawing stays inside the camera's rectangle.
    /// </summary>
    public void SetTarget(RenderTexture? target)
    {
        var whole = new RectInt(0, 0, target?.Width ?? InputState.ScreenWidth, target?.Height ?? InputState.ScreenHeight);
        Device.SetTarget(target, whole, target == Target ? _rect : whole);
    }

    public void Clear(Color? color, bool depth = true) => Device.Clear(color, depth);

    /// <summary>Draws with another view from here on.</summary>
    public void SetView(in Matrix worldToCamera, in Matrix projection)
    {
        _current.WorldToCamera = worldToCamera;
        _current.Projection = projection;
        _current.ViewProjection = projection * worldToCamera;
        Device.SetView(_current);
    }

    public void Draw(Mesh mesh, int subMesh, Material material, in Matrix matrix, PropertySet? properties = null, int pass = 0) =>
        Draw(mesh, subMesh, material, new ReadOnlySpan<Matrix>(in matrix), properties, pass);

    public void Draw(Mesh mesh, int subMesh, Material material, ReadOnlySpan<Matrix> matrices, PropertySet? properties = null, int pass = 0)
    {
        if (matrices.IsEmpty || !mesh.IsAlive() || !material.IsAlive())
            return;
        Device.SetInstances(matrices);
        HasReplacedInstances = true;
        Device.Draw(new(mesh, subMesh, material, properties, 0, matrices.Length) { Pass = pass });
    }

    /// <summary>Fills the current target with a material, whose shader has to include Screen.glsl.</summary>
    public void Fill(Material material, int pass = 0, PropertySet? properties = null) =>
        Device.Draw(new(_triangle, 0, material, properties, 0, 1) { Pass = pass });

    /// <summary>
    /// Draws a texture over the whole of another one, or of the screen. The material reads the source as "_SourceTex";
    /// without a material it is copied unchanged.
    /// </summary>
    public void Blit(Texture source, RenderTexture? target, Material? material = null, int pass = 0)
    {
        SetTarget(target);
        _blit.SetTexture(SourceTexture, source);
        Fill(material ?? _copy, pass, _blit);
    }

    internal void BeginFrame()
    {
        _frame++;
        for (var i = _free.Count - 1; i >= 0; i--)
            if (_frame - _free[i].Frame > KeptFrames)
            {
                _free[i].Texture.Destroy();
                _free.RemoveAt(i);
            }
    }

    internal void Begin(Camera? camera, RenderTexture? target, RectInt rect, in ViewBlock view)
    {
        Camera = camera;
        Target = target;
        _rect = rect;
        _view = view;
        Restore();
    }

    /// <summary>Limits all further drawing to a part of the target; null removes the limit.</summary>
    internal void SetClip(RectInt? part) => Device.SetTarget(Target, _rect, part ?? _rect);

    internal void Restore()
    {
        _current = _view;
        Device.SetTarget(Target, _rect, _rect);
        Device.SetView(_current);
    }

    private static Mesh FullScreenTriangle()
    {
        var mesh = new Mesh("Screen");
        mesh.SetPositions([new(-1, -1, 0), new(-1, 3, 0), new(3, -1, 0)]);
        mesh.SetIndices(0, [0, 1, 2]);
        return mesh;
    }
}
