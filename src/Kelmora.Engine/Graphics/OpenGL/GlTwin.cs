using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>The OpenGL objects that belong to one resource.</summary>
internal abstract class GlTwin(GlDevice device) : GraphicsTwin
{
    private readonly List<(GlKind Kind, uint Name)> _names = [];

    // Frees the memory on the graphics card when a resource is garbage-collected without having been destroyed.
    ~GlTwin() => Release();

    public GlDevice Device { get; } = device;

    protected GL Gl => Device.Gl;

    public override void Release()
    {
        GC.SuppressFinalize(this);
        lock (_names)
        {
            foreach (var (kind, name) in _names)
                Device.Names.Release(kind, name);
            _names.Clear();
        }
    }

    protected uint Own(GlKind kind, uint name)
    {
        _names.Add((kind, name));
        return name;
    }
}
