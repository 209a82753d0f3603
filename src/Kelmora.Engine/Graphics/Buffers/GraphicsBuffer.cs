using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>Records for shaders to read, and on cards with compute shaders to write.</summary>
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

    /// <summary>What was last set from here; what the card wrote comes only through a read-back.</summary>
    public ReadOnlySpan<T> Data<T>() where T : unmanaged => MemoryMarshal.Cast<byte, T>(_data);

    public void SetData<T>(ReadOnlySpan<T> data, int byteOffset = 0) where T : unmanaged
    {
        if (_data.Length == 0)
            _data = new byte[Size];
        MemoryMarshal.AsBytes(data).CopyTo(_data.AsSpan(byteOffset));
        MarkChanged();
    }

    protected override void OnDestroyed() => _data = [];
}
