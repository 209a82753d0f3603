namespace Kelmora.Engine.Graphics;

/// <summary>The door to the graphics card. Everything drawn or computed goes through one of these.</summary>
public abstract class GraphicsDevice : IDisposable
{
    private static readonly string[] SoftwareDrivers = ["llvmpipe", "softpipe", "software", "swiftshader", "basic render"];

    /// <summary>The one in use; without a window it notes down what it is told to draw.</summary>
    public static GraphicsDevice Current { get; set; } = new HeadlessDevice();

    public abstract string Description { get; }

    /// <summary>No card at all: the processor draws, and is slow at whatever it is asked for.</summary>
    public bool IsSoftware => Array.Exists(SoftwareDrivers, name => Description.Contains(name, StringComparison.OrdinalIgnoreCase));

    /// <summary>Compute shaders, and buffers that all shaders can read. Without them only ground decorations are missing.</summary>
    public abstract bool SupportsCompute { get; }

    /// <summary>Draws through OpenGL 4.1 core or newer, whose context is current on this thread.</summary>
    /// <exception cref="Devices.GraphicsUnavailableException">The context is older: some systems give what they have, whatever was asked for.</exception>
    public static GraphicsDevice OpenGL(Func<string, nint> getProcAddress) => new GlDevice(getProcAddress);

    /// <summary>Asks for what is on the screen now, before it is presented: rows from the bottom, four bytes a pixel.</summary>
    public Readback ReadScreen() => Read(null, new(0, 0, Devices.InputState.ScreenWidth, Devices.InputState.ScreenHeight));

    /// <summary>Compiles now what the material is drawn with, which would hold up the first frame that shows it.</summary>
    public virtual void Prepare(Material material) { }

    /// <summary>Brings the picture to the card now, which would hold up the first frame that shows it.</summary>
    public virtual void Prepare(Texture texture) { }

    public abstract void Dispose();

    internal abstract void BeginFrame();

    /// <summary>The view fills one rectangle; drawing and clearing stay inside the other. No target is the screen.</summary>
    internal abstract void SetTarget(RenderTexture? target, RectInt view, RectInt clip);
    internal abstract void Clear(Color? color, bool depth);
    internal abstract void SetView(in ViewBlock view);
    internal abstract void SetInstances(ReadOnlySpan<Matrix> matrices);
    internal abstract void Draw(in DrawCommand command);

    /// <summary>Copies a whole picture of equal size, smoothing the edges of one with several samples.</summary>
    internal abstract void Copy(RenderTexture source, RenderTexture? target);

    internal abstract void Dispatch(ComputeShader shader, string kernel, int x, int y, int z);
    internal abstract void SetCount(GraphicsBuffer buffer, int count);
    internal abstract void CopyCount(GraphicsBuffer source, GraphicsBuffer target, int byteOffset);
    internal abstract Readback Read(GraphicsBuffer buffer, int byteOffset, int byteCount);

    /// <summary>Rows from the bottom, in the source's format. No source is the screen, with four bytes a pixel.</summary>
    internal abstract Readback Read(RenderTexture? source, RectInt rect);
}
