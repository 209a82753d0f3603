using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>A copy on the card behind a fence: once the card has passed it, the bytes can be taken without waiting.</summary>
internal sealed unsafe class GlReadback : Readback
{
    private readonly GlDevice _device;
    private readonly uint _buffer;
    private readonly int _length;
    private readonly nint _fence;

    /// <param name="copy">Writes into the buffer that is bound to be read into and to be copied into.</param>
    public GlReadback(GlDevice device, int length, Action<GL> copy)
    {
        _device = device;
        _length = length;
        var gl = device.Gl;
        _buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, _buffer);
        gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)length, null, BufferUsageARB.StreamRead);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _buffer);
        copy(gl);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        _fence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
    }

    public override void Wait() => Take(ulong.MaxValue);

    protected override void Poll() => Take(0);

    private void Take(ulong nanoseconds)
    {
        if (Bytes is not null || HasFailed)
            return;
        var gl = _device.Gl;
        var state = gl.ClientWaitSync(_fence, SyncObjectMask.Bit, nanoseconds);
        if (state == GLEnum.TimeoutExpired)
            return;
        HasFailed = state == GLEnum.WaitFailed;
        if (!HasFailed)
        {
            var bytes = new byte[_length];
            gl.BindBuffer(BufferTargetARB.CopyReadBuffer, _buffer);
            fixed (byte* data = bytes)
                gl.GetBufferSubData(BufferTargetARB.CopyReadBuffer, 0, (nuint)_length, data);
            Bytes = bytes;
        }
        gl.DeleteSync(_fence);
        gl.DeleteBuffer(_buffer);
    }
}
