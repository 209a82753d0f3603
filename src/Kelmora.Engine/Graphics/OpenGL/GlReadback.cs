/*
 * Brings data back from the graphics card without stalling it. Ask has the card copy into a buffer
 * and sets a fence behind the copy; Take checks that fence and, once it is passed, moves the
 * buffer's contents into Bytes. Poll and Wait differ only in how long Take may wait. Repeat starts
 * another round with the same copy action.
 */
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// A copy of data on the graphics card, followed by a fence: once the card has passed the fence, the data can be read
/// without waiting.
/// </summary>
internal sealed unsafe class GlReadback : Readback
{
    private readonly GlDevice _device;
    private readonly int _length;
    private readonly Action<GL> _copy;
    private byte[]? _bytes;
    private uint _buffer;
    private nint _fence;
    private bool _isRepeated;

    /// <param name="copy">Copies the data into the buffer that is bound as PixelPackBuffer and CopyWriteBuffer.</param>
    public GlReadback(GlDevice device, int length, Action<GL> copy)
    {
        _device = device;
        _length = length;
        _copy = copy;
        Ask();
    }

    /// <summary>
    /// A finalizer runs on a thread without the OpenGL context, so the buffer is only queued for
    /// the drawing thread to delete. A buffer already deleted is 0, which Release ignores.
    /// </summary>
    ~GlReadback() => _device.Names.Release(GlKind.Buffer, _buffer);

    public override void Repeat()
    {
        // From now on Take keeps the buffer for the next round. The byte array is reused as well,
        // so a result handed out earlier is overwritten by the next one.
        _isRepeated = true;
        Bytes = null;
        HasFailed = false;
        Ask();
    }

    public override void Wait() => Take(ulong.MaxValue);

    protected override void Poll() => Take(0);

    private void Ask()
    {
        var gl = _device.Gl;
        var isNew = _buffer == 0;
        if (isNew)
            _buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, _buffer);
        if (isNew)
            gl.BufferData(BufferTargetARB.CopyWriteBuffer, (nuint)_length, null, BufferUsageARB.StreamRead);
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, _buffer);
        _copy(gl);
        // While a buffer is bound here, later pixel reads would write into it instead of into
        // memory.
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        _device.EndPass();
        _fence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
    }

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
            _bytes ??= new byte[_length];
            gl.BindBuffer(BufferTargetARB.CopyReadBuffer, _buffer);
            fixed (byte* data = _bytes)
                gl.GetBufferSubData(BufferTargetARB.CopyReadBuffer, 0, (nuint)_length, data);
            Bytes = _bytes;
        }
        gl.DeleteSync(_fence);
        if (_isRepeated)
            return;
        gl.DeleteBuffer(_buffer);
        _buffer = 0;
    }
}
