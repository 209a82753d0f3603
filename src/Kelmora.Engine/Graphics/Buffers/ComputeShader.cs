namespace Kelmora.Engine.Graphics;

/// <summary>
/// A shader file with programs that compute instead of drawing. Each of these kernels is a <c>void main()</c> under
/// <c>#ifdef KERNEL_Name</c>. A buffer is read and written in the storage block with its name; the number of records in
/// an append buffer "Items" is in the block "ItemsCount".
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

    /// <summary>Loads the shader file "name.glsl".</summary>
    public ComputeShader(string name) : this(Shader.Get(name)) { }

    public Shader Shader { get; }

    public PropertySet Properties => _material.Properties;

    internal int Variant => _material.Variant;

    public void SetKeyword(PropertyId keyword, bool on) => _material.SetKeyword(keyword, on);

    /// <summary>
    /// Runs a kernel in this many groups, before anything that is drawn later. Does nothing on a device without compute
    /// shaders.
    /// </summary>
    public void Dispatch(string kernel, int x, int y = 1, int z = 1)
    {
        if (x > 0 && y > 0 && z > 0 && GraphicsDevice.Current.SupportsCompute)
            GraphicsDevice.Current.Dispatch(this, kernel, x, y, z);
    }
}
