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

    /// <summary>How many records an append buffer holds; 0 before a shader fills it.</summary>
    public void SetCount(int count) => GraphicsDevice.Current.SetCount(this, count);

    /// <summary>
    /// Writes the count of this append buffer into another one, on the card. Shaders may count past the last
    /// place: the copy never says more than there are.
    /// </summary>
    public void CopyCount(GraphicsBuffer target, int byteOffset) => GraphicsDevice.Current.CopyCount(this, target, byteOffset);

    /// <summary>Asks for what the card holds now.</summary>
    public Readback Read(int byteOffset, int byteCount) => GraphicsDevice.Current.Read(this, byteOffset, byteCount);

    protected override void OnDestroyed() => _data = [];
}
