/*
 * Binds one OpenGL context to the engine's resources. The constructor checks the version, records
 * what the context can do and sets state that later draws rely on. After that, each Require
 * overload turns an engine object into its twin on the graphics card: it makes one if the object
 * has none from this device, and for meshes, textures and buffers refreshes it when the version
 * numbers differ. BeginFrame deletes the objects queued in Names, so it has to run on the thread
 * that owns the context, as do the other calls into Gl.
 */
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// Draws through OpenGL. It makes or updates the copies of meshes, textures and buffers when they are needed, and
/// changes only the settings that differ.
/// </summary>
internal sealed unsafe partial class GlDevice : GraphicsDevice
{
    /// <summary>
    /// GlProgram ties the uniform block named "View" to this binding and numbers its other uniform
    /// blocks from 1, so SetView reaches every program without a lookup.
    /// </summary>
    public const uint ViewBinding = 0;
    public const int EmptySize = 4096;

    private readonly uint _viewBuffer;
    private readonly uint _instances;
    private readonly bool _hasFirstInstance;
    private bool _toldError;

    public GlDevice(Func<string, nint> getProcAddress)
    {
        Gl = GL.GetApi(getProcAddress);
        // Major and minor become one number to compare, so 4.1 gives 41 and 4.3 gives 43. Below 41
        // the constructor throws, before any buffer is made.
        var version = Gl.GetInteger(GetPName.MajorVersion) * 10 + Gl.GetInteger(GetPName.MinorVersion);
        if (version < 41)
            throw Devices.GraphicsUnavailableException.TooOld($"{Gl.GetStringS(StringName.Renderer)}, OpenGL {Gl.GetStringS(StringName.Version)}");
        // Version 4.3 alone is not enough: a driver may offer compute shaders and still allow no
        // storage blocks in vertex shaders. This also picks the GLSL version and decides whether
        // GlProgram looks for storage blocks.
        SupportsCompute = version >= 43 && Gl.GetInteger(GLEnum.MaxVertexShaderStorageBlocks) > 0;
        _hasFirstInstance = version >= 42;
        Version = SupportsCompute ? "#version 430 core\n" : "#version 410 core\n";
        Description = $"{Gl.GetStringS(StringName.Renderer)}, OpenGL {version / 10}.{version % 10}";
        _isSoftware = IsSoftware;

        _viewBuffer = Gl.GenBuffer();
        _instances = Gl.GenBuffer();
        EmptyBuffer = Gl.GenBuffer();
        Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, EmptyBuffer);
        Gl.BufferData<byte>(BufferTargetARB.CopyWriteBuffer, new byte[EmptySize], BufferUsageARB.StaticDraw);
        // Gives the instance buffer one matrix, so it has contents before anyone calls
        // SetInstances.
        SetInstances([Matrix.Identity]);

        // The normal and the colour of meshes without these channels.
        Gl.VertexAttrib4(1, 0f, 0f, 0f, 0f);
        // These constants apply while the attribute's array is disabled, which GlMesh.Upload does
        // for an empty channel.
        Gl.VertexAttrib4(3, 1f, 1f, 1f, 1f);
        _shadowSampler = MakeShadowSampler();
        Gl.FrontFace(FrontFaceDirection.CW);
        Gl.Enable(EnableCap.ScissorTest);
        Gl.Enable(EnableCap.ProgramPointSize);
    }

    public GL Gl { get; }
    public GlNames Names { get; } = new();

    /// <summary>The line with the GLSL version, at the start of every shader.</summary>
    public string Version { get; }

    public override string Description { get; }
    public override bool SupportsCompute { get; }

    /// <summary>A buffer of zeros, for shaders whose own buffer was never set.</summary>
    public uint EmptyBuffer { get; }

    public override void Dispose()
    {
        Names.Delete(Gl);
        Gl.Dispose();
    }

    /// <summary>
    /// Deletion comes first because the numbers it frees can return for new objects, and a
    /// remembered binding would then look current when it isn't. Only the first error is logged;
    /// after that GetError is no longer called.
    /// </summary>
    internal override void BeginFrame()
    {
        if (Names.Delete(Gl))
            ForgetBindings();
        if (_toldError || Gl.GetError() is var error && error == GLEnum.NoError)
            return;
        _toldError = true;
        Log.Error($"OpenGL reports {error} ({Description}).");
    }

    internal override void SetView(in ViewBlock view)
    {
        Gl.BindBuffer(BufferTargetARB.UniformBuffer, _viewBuffer);
        fixed (ViewBlock* data = &view)
            Gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)sizeof(ViewBlock), data, BufferUsageARB.StreamDraw);
        Gl.BindBufferBase(BufferTargetARB.UniformBuffer, ViewBinding, _viewBuffer);
    }

    /// <summary>
    /// An empty span leaves the previous matrices in place. Otherwise BufferData replaces the whole
    /// buffer, so draws already issued keep the matrices they were given.
    /// </summary>
    internal override void SetInstances(ReadOnlySpan<Matrix> matrices)
    {
        if (matrices.IsEmpty)
            return;
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _instances);
        fixed (Matrix* data = matrices)
            Gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(matrices.Length * sizeof(Matrix)), data, BufferUsageARB.StreamDraw);
    }

    public GlMesh Require(Mesh mesh)
    {
        if (mesh.Twin is not GlMesh twin || twin.Device != this)
            mesh.Twin = twin = new GlMesh(this);
        if (twin.Version != mesh.Version)
            twin.Refresh(mesh);
        return twin;
    }

    /// <summary>
    /// Refresh handles changed pixels and RefreshSampling changed filter or wrap settings. They
    /// have separate version numbers, so a new filter doesn't upload the pixels again.
    /// </summary>
    public GlTexture Require(Texture texture)
    {
        if (texture.Twin is not GlTexture twin || twin.Device != this)
        {
            // Making a render texture binds its framebuffer, so the present one is bound again afterwards.
            var target = _boundFramebuffer;
            texture.Twin = twin = new GlTexture(this, texture);
            BindFramebuffer(target);
        }
        if (twin.Version != texture.Version)
            twin.Refresh(texture);
        twin.RefreshSampling(texture);
        return twin;
    }

    public GlBuffer Require(GraphicsBuffer buffer)
    {
        if (buffer.Twin is not GlBuffer twin || twin.Device != this)
            buffer.Twin = twin = new GlBuffer(this, buffer);
        if (twin.Version != buffer.Version)
            twin.Refresh(buffer);
        return twin;
    }

    /// <summary>
    /// Compiles the material's variant for pass 0 and for the depth pass ahead of time, so that the
    /// first draw finds both in the shader's cache.
    /// </summary>
    public override void Prepare(Material material)
    {
        var shader = Require(material.Shader);
        shader.Get(material.Shader, material.Variant, 0);
        shader.Get(material.Shader, material.Variant, DrawCommand.DepthPass);
    }

    public override void Prepare(Texture texture) => Require(texture);

    /// <summary>
    /// Unlike the other overloads this compares no version: the twin starts empty and compiles each
    /// variant when Get or GetKernel first asks for it.
    /// </summary>
    public GlShader Require(Shader shader)
    {
        if (shader.Twin is not GlShader twin || twin.Device != this)
            shader.Twin = twin = new GlShader(this);
        return twin;
    }
}
