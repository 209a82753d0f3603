/*
 * Runs compute shaders and reads buffers and images back from the graphics card. Dispatch and
 * CopyCount make a kernel current through Use, apply its properties, start it and then set a
 * barrier. The two Read methods only prepare: they find the names and sizes now and give
 * GlReadback the commands that fetch the data.
 */
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

internal unsafe partial class GlDevice
{
    /// <summary>
    /// All bits set, so that any later kind of access sees what the kernel wrote.
    /// </summary>
    private const MemoryBarrierMask AnyUse = (MemoryBarrierMask)(-1);

    private static readonly PropertyId MostId = "_Most";
    private static readonly PropertyId PlaceId = "_Place";

    private readonly PropertySet _countCopy = new();
    private readonly PropertySet _nothing = new();

    internal override void Dispatch(ComputeShader shader, string kernel, int x, int y, int z)
    {
        if (Require(shader.Shader).GetKernel(shader.Shader, shader.Variant, kernel) is not { } program)
            return;
        Use(program);
        program.Apply(this, null, shader.Properties, false);
        Gl.DispatchCompute((uint)x, (uint)y, (uint)z);
        Gl.MemoryBarrier(AnyUse);
    }

    internal override void SetCount(GraphicsBuffer buffer, int count)
    {
        if (buffer.Kind == BufferKind.Append)
            Require(buffer).SetCount(count);
    }

    internal override void CopyCount(GraphicsBuffer source, GraphicsBuffer target, int byteOffset)
    {
        var shader = Shader.Get("CountCopy");
        if (!SupportsCompute || Require(shader).GetKernel(shader, 0, "Copy") is not { } program)
            return;
        _countCopy.SetFloat(MostId, source.Count);
        // The offset is passed on in steps of 4 bytes: 12 becomes 3.
        _countCopy.SetFloat(PlaceId, byteOffset / sizeof(uint));
        _countCopy.SetBuffer("Target", target);
        _countCopy.SetBuffer("Count", null);
        Use(program);
        program.Apply(this, _countCopy, _nothing, false);
        // The count lives in a bare OpenGL buffer that no property set can hold, so it is bound
        // directly, after Apply, which would otherwise have the last word.
        program.BindStorage(this, "Count", Require(source).Count);
        Gl.DispatchCompute(1, 1, 1);
        Gl.MemoryBarrier(AnyUse);
    }

    internal override Readback Read(GraphicsBuffer buffer, int byteOffset, int byteCount)
    {
        var name = Require(buffer).Name;
        return new GlReadback(this, byteCount, gl =>
        {
            gl.BindBuffer(BufferTargetARB.CopyReadBuffer, name);
            gl.CopyBufferSubData(CopyBufferSubDataTarget.CopyReadBuffer, CopyBufferSubDataTarget.CopyWriteBuffer, byteOffset, 0, (nuint)byteCount);
        });
    }

    internal override Readback Read(RenderTexture? source, RectInt rect)
    {
        // Without a source, the window is read, which is framebuffer 0.
        var framebuffer = 0u;
        var format = source?.Format ?? TextureFormat.Rgba8;
        var (_, channels, type) = GlTexture.Format(format);
        if (source is not null)
        {
            var twin = Require((Texture)source);
            twin.Resolve(source);
            framebuffer = twin.Framebuffer;
        }
        return new GlReadback(this, rect.Width * rect.Height * format.BytesPerPixel(), gl =>
        {
            var target = _boundFramebuffer;
            // Needed even before BindFramebuffer, which returns early if the framebuffer is
            // already bound.
            EndPass();
            BindFramebuffer(framebuffer);
            // Rows must follow each other without gaps to match the size given above. With
            // OpenGL's default alignment of 4, a row of 3 bytes would take 4.
            gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
            gl.ReadPixels(rect.X, rect.Y, (uint)rect.Width, (uint)rect.Height, channels, type, null);
            _hasDrawn = true;
            BindFramebuffer(target);
        });
    }

    private void Use(GlProgram program)
    {
        // Recorded so that the next Draw notices the change and makes its own program current
        // again.
        _program = program;
        Gl.UseProgram(program.Name);
    }
}
