using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>A buffer on the graphics card; an append buffer has another one for the number of its records.</summary>
internal sealed unsafe class GlBuffer : GlTwin
{
    public GlBuffer(GlDevice device, GraphicsBuffer buffer) : base(device)
    {
        Size = (nuint)buffer.Size;
        Name = Own(GlKind.Buffer, Gl.GenBuffer());
        Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Name);
        // A shader may read up to 15 bytes past the data, because the size of a block is rounded up to 16 bytes.
        var zeros = new byte[buffer.Size + 15 & ~15];
        Gl.BufferData<byte>(BufferTargetARB.CopyWriteBuffer, zeros, BufferUsageARB.DynamicDraw);
        if (buffer.Kind != BufferKind.Append)
            return;
        Count = Own(GlKind.Buffer, Gl.GenBuffer());
        Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Count);
        Gl.BufferData<byte>(BufferTargetARB.CopyWriteBuffer, zeros.AsSpan(0, 4), BufferUsageARB.DynamicDraw);
    }

    public uint Name { get; }
    public nuint Size { get; }
    public uint Count { get; }

    public void Refresh(GraphicsBuffer buffer)
    {
        Version = buffer.Version;
        var data = buffer.Data<byte>();
        if (data.IsEmpty)
            return;
        Device.EndPass();
        Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Name);
        Gl.BufferSubData(BufferTargetARB.CopyWriteBuffer, 0, data);
    }

    public void SetCount(int count)
    {
        Gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, Count);
        Gl.BufferSubData(BufferTargetARB.CopyWriteBuffer, 0, sizeof(int), &count);
    }
}
