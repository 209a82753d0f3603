using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

internal unsafe partial class GlDevice
{
    private const int Units = 32;

    /// <summary>
    /// The texture name last bound for shaders on each unit. BindForEdit doesn't record its binding
    /// here, which is why it keeps to a unit of its own.
    /// </summary>
    private readonly uint[] _boundTextures = new uint[Units];
    private readonly bool[] _comparesDepth = new bool[Units];
    private readonly uint _shadowSampler;
    private readonly TextureArray _whiteArray = White();
    private uint _boundArray;
    private uint _boundFramebuffer;
    private GlProgram? _program;
    private Texture? _noShadow;

    public void BindVertexArray(uint name)
    {
        if (_boundArray == name)
            return;
        _boundArray = name;
        Gl.BindVertexArray(name);
    }

    public void BindFramebuffer(uint name)
    {
        if (_boundFramebuffer == name)
            return;
        // EndPass comes before the switch, while the old framebuffer is still bound.
        EndPass();
        _boundFramebuffer = name;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, name);
    }

    /// <summary>
    /// Binds a texture in order to change it. The last texture unit is used for this, which no shader reads.
    /// </summary>
    public void BindForEdit(TextureTarget target, uint name)
    {
        Gl.ActiveTexture(TextureUnit.Texture0 + Units - 1);
        Gl.BindTexture(target, name);
    }

    /// <summary>
    /// Binds a texture for a shader. If it is missing or of the wrong kind, plain white takes its place, or for a
    /// shadow map one without shadows.
    /// </summary>
    public void BindTexture(int unit, UniformType type, Texture? texture)
    {
        var compares = type == UniformType.Sampler2DShadow;
        // The second test compares two truths: whether the texture is an array and whether the
        // shader wants one. A plain texture for an array uniform gives false against true and is
        // replaced.
        if (!texture.IsAlive() || texture is TextureArray != (type == UniformType.Sampler2DArray))
            texture = compares ? _noShadow ??= MakeNoShadow() : type == UniformType.Sampler2DArray ? _whiteArray : Texture.White;
        var twin = Require(texture);
        // Comes before the check for an unchanged binding, because a texture that is still bound
        // may have been drawn to since.
        twin.Resolve(texture);
        if (_comparesDepth[unit] != compares)
        {
            _comparesDepth[unit] = compares;
            // A sampler object overrides the texture's own filter and compare settings on its
            // unit; 0 gives the texture its own settings back.
            Gl.BindSampler((uint)unit, compares ? _shadowSampler : 0);
        }
        if (_boundTextures[unit] == twin.Name)
            return;
        _boundTextures[unit] = twin.Name;
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gl.BindTexture(twin.Target, twin.Name);
    }

    public void BindBlock(uint binding, uint buffer) => Gl.BindBufferBase(BufferTargetARB.UniformBuffer, binding, buffer);

    /// <summary>Binds a buffer with its exact size, because shaders ask the block for its length.</summary>
    public void BindStorage(uint binding, uint buffer, nuint size) => Gl.BindBufferRange(BufferTargetARB.ShaderStorageBuffer, binding, buffer, 0, size);

    public void ForgetBindings()
    {
        // OpenGL never hands out the name 0 for a texture, so a zero here makes the next
        // BindTexture on each unit bind again.
        Array.Clear(_boundTextures);
        _boundFramebuffer = 0;
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        _boundArray = 0;
        Gl.BindVertexArray(0);
        _program = null;
    }

    /// <summary>Called after another program was made current, so that the next draw sets its own again.</summary>
    public void ForgetProgram() => _program = null;

    /// <summary>Makes the bound mesh read the matrices of its instances from this index on.</summary>
    public void PointInstancesAt(int first)
    {
        // The attribute pointers take the buffer that is bound at the time of the call, and are
        // stored in the bound vertex array. So this buffer comes first, and the mesh must be bound
        // before the method is called.
        Gl.BindBuffer(BufferTargetARB.ArrayBuffer, _instances);
        for (uint column = 0; column < 4; column++)
        {
            Gl.EnableVertexAttribArray(GlMesh.FirstInstanceAttribute + column);
            // The offset is in bytes: if a matrix takes 64, instance 3 starts at 192 and its
            // column 2 at 224.
            Gl.VertexAttribPointer(GlMesh.FirstInstanceAttribute + column, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Matrix),
                (void*)(first * sizeof(Matrix) + column * sizeof(Vector4)));
            // A divisor of 1 moves on by one matrix for each instance, not for each vertex.
            Gl.VertexAttribDivisor(GlMesh.FirstInstanceAttribute + column, 1);
        }
    }

    public void CopyFramebuffer(uint source, uint target, int width, int height)
    {
        EndPass();
        Gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        Gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        // The scissor would also cut the copy. It is turned on again below, as SetTarget sets only
        // its rectangle.
        Gl.Disable(EnableCap.ScissorTest);
        Gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        _hasDrawn = true;
        EndPass();
        Gl.Enable(EnableCap.ScissorTest);
        // _boundFramebuffer was left alone during the copy, so it still names the one to return
        // to. Without this, BindFramebuffer would skip a binding that is no longer there.
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, _boundFramebuffer);
    }

    private uint MakeShadowSampler()
    {
        var sampler = Gl.GenSampler();
        // With this mode a lookup returns the outcome of a comparison, not the depth: it passes
        // where the reference is at most the stored depth.
        Gl.SamplerParameter(sampler, SamplerParameterI.CompareMode, (int)TextureCompareMode.CompareRefToTexture);
        Gl.SamplerParameter(sampler, SamplerParameterI.CompareFunc, (int)DepthFunction.Lequal);
        Gl.SamplerParameter(sampler, SamplerParameterI.MinFilter, (int)TextureMinFilter.Linear);
        Gl.SamplerParameter(sampler, SamplerParameterI.MagFilter, (int)TextureMagFilter.Linear);
        Gl.SamplerParameter(sampler, SamplerParameterI.WrapS, (int)TextureWrapMode.ClampToEdge);
        Gl.SamplerParameter(sampler, SamplerParameterI.WrapT, (int)TextureWrapMode.ClampToEdge);
        return sampler;
    }

    private Texture MakeNoShadow()
    {
        var texture = new RenderTexture(1, 1, true, TextureFormat.Depth, name: "No shadow");
        var framebuffer = _boundFramebuffer;
        BindFramebuffer(Require(texture).Framebuffer);
        Gl.Disable(EnableCap.ScissorTest);
        Gl.DepthMask(true);
        // The depth mask was set without Apply, so the remembered state no longer holds.
        _state = null;
        _hasDrawn = true;
        Gl.Clear(ClearBufferMask.DepthBufferBit);
        Gl.Enable(EnableCap.ScissorTest);
        BindFramebuffer(framebuffer);
        return texture;
    }

    private static TextureArray White()
    {
        var white = new TextureArray(1, 1, 1, mipmaps: false, name: "White");
        white.Edit<Color32>()[0] = Color32.White;
        return white;
    }
}
