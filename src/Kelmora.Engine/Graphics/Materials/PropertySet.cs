/*
 * Keeps a flat list of entries searched by id; numbers lie together in one shared float array,
 * while a texture or buffer is held by reference in its entry. The typed setters end in one of two
 * private Set methods, which find or add the entry through Require, and the getters read through
 * Find. The type of a value is not stored, so a getter interprets whatever floats are there.
 * Adding an id usually raises Version twice, so only a difference between two versions has
 * meaning, not its size.
 */
using System.Runtime.InteropServices;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// Values for shaders by name: floats, vectors, arrays of vectors, matrices, textures, buffers. A set that is given to
/// a draw or a renderer overrides the values of the material. A value that was never set is zero.
/// </summary>
public sealed class PropertySet
{
    private struct Entry
    {
        public int Id;
        public int Start;
        public int Length;
        /// <summary>
        /// Floats reserved from Start on. This stays when the value shrinks or a resource replaces
        /// it, so a later value that fits reuses the range.
        /// </summary>
        public int Capacity;
        public GraphicsResource? Resource;
    }

    private Entry[] _entries = [];
    private float[] _floats = [];
    private int _count;
    /// <summary>
    /// The end of the reserved part of _floats, including ranges abandoned by entries that outgrew
    /// them.
    /// </summary>
    private int _floatCount;

    /// <summary>Rises with every change of a value.</summary>
    public int Version { get; private set; }

    public bool IsEmpty => _count == 0;

    public void SetFloat(PropertyId id, float value) => Set(id, [value]);
    public void SetVector(PropertyId id, Vector4 value) => Set(id, MemoryMarshal.Cast<Vector4, float>(new ReadOnlySpan<Vector4>(in value)));
    public void SetColor(PropertyId id, Color value) => SetVector(id, value.Vector);
    public void SetMatrix(PropertyId id, in Matrix value) => Set(id, MemoryMarshal.Cast<Matrix, float>(new ReadOnlySpan<Matrix>(in value)));
    public void SetVectorArray(PropertyId id, ReadOnlySpan<Vector4> values) => Set(id, MemoryMarshal.Cast<Vector4, float>(values));

    /// <summary>Sets a texture; null makes the shader read plain white.</summary>
    public void SetTexture(PropertyId id, Texture? value) => Set(id, value);
    public void SetBuffer(PropertyId id, GraphicsBuffer? value) => Set(id, value);

    /// <summary>
    /// Also true for a texture or buffer that was set to null, because its entry remains.
    /// </summary>
    public bool Has(PropertyId id) => Find(id.Index) >= 0;

    public float GetFloat(PropertyId id) => GetFloats(id) is { IsEmpty: false } floats ? floats[0] : 0;

    public Vector4 GetVector(PropertyId id)
    {
        var floats = GetFloats(id);
        // Missing components become 0: a value set as the single float 3 reads as (3, 0, 0, 0).
        return new(At(floats, 0), At(floats, 1), At(floats, 2), At(floats, 3));

        static float At(ReadOnlySpan<float> floats, int index) => index < floats.Length ? floats[index] : 0;
    }

    public Color GetColor(PropertyId id) => GetVector(id);
    public Matrix GetMatrix(PropertyId id) => GetFloats(id) is { Length: 16 } floats ? MemoryMarshal.Cast<float, Matrix>(floats)[0] : default;
    public Texture? GetTexture(PropertyId id) => GetResource(id) as Texture;

    /// <summary>The numbers that make up a value; empty when it was never set.</summary>
    public ReadOnlySpan<float> GetFloats(PropertyId id)
    {
        var index = Find(id.Index);
        // The span is a view into _floats, so a later Set can overwrite what it shows or move the
        // values to another array.
        return index < 0 ? default : _floats.AsSpan(_entries[index].Start, _entries[index].Length);
    }

    internal GraphicsResource? GetResource(PropertyId id)
    {
        var index = Find(id.Index);
        return index < 0 ? null : _entries[index].Resource;
    }

    public void Clear()
    {
        if (_count == 0)
            return;
        // Releases the references to resources. The floats can stay, since ranges are handed out
        // from 0 again.
        Array.Clear(_entries, 0, _count);
        _count = 0;
        _floatCount = 0;
        Version++;
    }

    public void CopyFrom(PropertySet other)
    {
        if (_entries.Length < other._count)
            _entries = new Entry[other._entries.Length];
        else if (_count > other._count)
            Array.Clear(_entries, other._count, _count - other._count);
        if (_floats.Length < other._floatCount)
            _floats = new float[other._floats.Length];
        Array.Copy(other._entries, _entries, other._count);
        Array.Copy(other._floats, _floats, other._floatCount);
        _count = other._count;
        _floatCount = other._floatCount;
        Version++;
    }

    private void Set(PropertyId id, ReadOnlySpan<float> values)
    {
        var index = Require(id);
        // Taken only after Require, which may replace the _entries array.
        ref var entry = ref _entries[index];
        if (entry.Resource is null && entry.Length == values.Length && values.SequenceEqual(_floats.AsSpan(entry.Start, entry.Length)))
            return;
        if (entry.Capacity < values.Length)
        {
            // A value that outgrows its range moves to the end: going from 4 to 16 floats at
            // _floatCount 10 gives Start 10 and _floatCount 26, and the old 4 stay unused until
            // Clear.
            entry.Start = _floatCount;
            entry.Capacity = values.Length;
            _floatCount += values.Length;
            if (_floats.Length < _floatCount)
                Array.Resize(ref _floats, Math.Max(_floatCount, Math.Max(16, _floats.Length * 2)));
        }
        entry.Resource = null;
        entry.Length = values.Length;
        values.CopyTo(_floats.AsSpan(entry.Start));
        Version++;
    }

    private void Set(PropertyId id, GraphicsResource? value)
    {
        var index = Require(id);
        ref var entry = ref _entries[index];
        if (ReferenceEquals(entry.Resource, value) && entry.Length == 0)
            return;
        entry.Resource = value;
        entry.Length = 0;
        Version++;
    }

    private int Require(PropertyId id)
    {
        var index = Find(id.Index);
        if (index >= 0)
            return index;
        if (_count == _entries.Length)
            Array.Resize(ref _entries, Math.Max(4, _count * 2));
        // Capacity starts at 0, so the first numbers stored here reserve a range.
        _entries[_count] = new Entry { Id = id.Index };
        Version++;
        return _count++;
    }

    private int Find(int id)
    {
        for (var i = 0; i < _count; i++)
            if (_entries[i].Id == id)
                return i;
        return -1;
    }
}
