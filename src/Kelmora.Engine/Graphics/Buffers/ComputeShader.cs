namespace Kelmora.Engine.Graphics;

/// <summary>
/// Work for the card besides drawing. One file holds its kernels, each a <c>void main()</c> under
/// <c>#ifdef KERNEL_Name</c>. Buffers are storage blocks of the same name; the count of an append buffer
/// "Items" is the block "ItemsCount".
/// </summary>
public sealed class ComputeShader : GraphicsResource
{
    private readonly Material _material;

    public ComputeShader(Shader shader)
    {
        Name = shader.Name;
        Shader = shader;
        _material = new Material(shader);
    }

    /// <summary>From the shader file "name.glsl".</summary>
    public ComputeShader(string name) : this(Shader.Get(name)) { }

    public Shader Shader { get; }

    public PropertySet Properties => _material.Properties;

    internal int Variant => _material.Variant;

    public void SetKeyword(PropertyId keyword, bool on) => _material.SetKeyword(keyword, on);

    /// <summary>Runs the kernel in this many groups, before anything that is drawn later. Does nothing on a device without compute shaders.</summary>
    public void Dispatch(string kernel, int x, int y = 1, int z = 1)
    {
        if (x > 0 && y > 0 && z > 0 && GraphicsDevice.Current.SupportsCompute)
            GraphicsDevice.Current.Dispatch(this, kernel, x, y, z);
    }
}
