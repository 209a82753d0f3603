namespace Kelmora.Engine.Graphics;

/// <summary>
/// The graphics card, or something that stands in for it. Everything that is drawn or computed there goes through this
/// class.
/// </summary>
public abstract class GraphicsDevice : IDisposable
{
    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "software", "swiftshader", "basic render"];

    /// <summary>The device in use. Until a window opens, it is one that draws nothing.</summary>
    public static GraphicsDevice Current { get; set; } = new HeadlessDevice();

    public abstract string Description { get; }

    /// <summary>True when there is no graphics card and the processor draws, which is slow.</summary>
    public bool IsSoftware => Array.Exists(SoftwareDrivers, name => Description.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// Whether compute shaders, and buffers that all shaders can read, are available. Without them only the ground
    /// decorations are missing.
    /// </summary>
    public abstract bool SupportsCompute { get; }

    /// <summary>Makes a device for OpenGL 4.1 core or newer, whose context has to be current on this thread.</summary>
    /// <exception cref="Devices.GraphicsUnavailableException">
    /// The context is older: some systems ignore the version that was asked for.
    /// </exception>
    public static GraphicsDevice OpenGL(Func<string, nint> getProcAddress) => new GlDevice(getProcAddress);

    /// <summary>
    /// Reads the picture on the screen before it is presented: rows from the bottom, four bytes per pixel.
    /// </summary>
    public Readback ReadScreen() => Read(null, new(0, 0, Devices.InputState.ScreenWidth, Devices.InputState.ScreenHeight));

    /// <summary>
    /// Compiles the material's shader now, so that this doesn't hold up the first frame that shows it.
    /// </summary>
    public virtual void Prepare(Material material) { }

    /// <summary>
    /// Sends the texture to the graphics card now, so that this doesn't hold up the first frame that shows it.
    /// </summary>
    public virtual void Prepare(Texture texture) { }

    public abstract void Dispose();

    internal abstract void BeginFrame();

    /// <summary>
    /// Sets the texture to draw into; null is the screen. The view is scaled to one rectangle, and drawing and clearing
    /// stay inside the other.
    /// </summary>
    internal abstract void SetTarget(RenderTexture? target, RectInt view, RectInt clip);
    internal abstract void Clear(Color? color, bool depth);
    internal abstract void SetView(in ViewBlock view);
    internal abstract void SetInstances(ReadOnlySpan<Matrix> matrices);
    internal abstract void Draw(in DrawCommand command);

    /// <summary>
    /// Copies a picture to one of the same size. The samples of each pixel are joined, which smooths the edges.
    /// </summary>
    internal abstract void Copy(RenderTexture source, RenderTexture? target);

    internal abstract void Dispatch(ComputeShader shader, string kernel, int x, int y, int z);
    internal abstract void SetCount(GraphicsBuffer buffer, int count);
    internal abstract void CopyCount(GraphicsBuffer source, GraphicsBuffer target, int byteOffset);
    internal abstract Readback Read(GraphicsBuffer buffer, int byteOffset, int byteCount);

    /// <summary>
    /// Reads a part of a texture: rows from the bottom, in its own format. A null source is the screen, with four bytes
    /// per pixel.
    /// </summary>
    internal abstract Readback Read(RenderTexture? source, RectInt rect);
}
