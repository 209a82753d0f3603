using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>Records that shaders can read, and that compute shaders can write.</summary>
public sealed class GraphicsBuffer : GraphicsResource
{
    private byte[] _data;

    public GraphicsBuffer(int count, int stride, BufferKind kind = BufferKind.Records, string name = "")
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(count);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(stride);
        Name = name;
        Count = count;
        Stride = stride;
        Kind = kind;
        _data = [];
    }

    public int Count { get; }
    public int Stride { get; }
    public BufferKind Kind { get; }
    public int Size => Count * Stride;

    /// <summary>
    /// The data last set by the program. What a shader has written can only be got by <see cref="Read"/>.
    /// </summary>
    public ReadOnlySpan<T> Data<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(_data);

    public void SetData<T>(ReadOnlySpan<T> data, int byteOffset = 0) where T : unmanaged
    {
        if (_data.Length == 0)
            _data = new byte[Size];
        MemoryMarshal.AsBytes(data).CopyTo(_data.AsSpan(byteOffset));
        MarkChanged();
    }

    /// <summary>Sets the number of records in an append buffer.</summary>
    public void SetCount(int count) => GraphicsDevice.Current.SetCount(this, count);

    /// <summary>
    /// Writes the number of records in this append buffer to another buffer, without leaving the graphics card. If a
    /// shader has counted more records than fit in, the number that fits is written.
    /// </summary>
    public void CopyCount(GraphicsBuffer target, int byteOffset) => GraphicsDevice.Current.CopyCount(this, target, byteOffset);

    /// <summary>Reads the buffer's present content on the graphics card.</summary>
    public Readback Read(int byteOffset, int byteCount) => GraphicsDevice.Current.Read(this, byteOffset, byteCount);

    protected override void OnDestroyed() => _data = [];
}
