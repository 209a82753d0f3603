using System.Runtime.InteropServices;
using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

// The tables by which the graphics card knows the kinds, and the surfaces they grow on.
public partial class TerrainDecorations
{
    /// <summary>How many kinds one dispatch places.</summary>
    public const int ItemsPerDispatch = 2;

    private const int MostTypes = 16;
    private const int TypeBufferLength = 31;
    private const int LayerBufferLength = 128;
    private const int RecordSize = 12;

    private readonly Dictionary<TerrainDecoration, int> _decorRemap = [];
    private readonly List<PassData> _passes = [];
    private GraphicsBuffer? _typeDataBuffer;
    private int _passCount;

    /// <summary>The passes in use.</summary>
    public ReadOnlySpan<PassData> Passes => CollectionsMarshal.AsSpan(_passes)[.._passCount];

    /// <summary>A kind as the kernel reads it: the ground that each one needs where they stand thin and where they stand thick.</summary>
    public readonly record struct TypeData(float SpreadMin, float SpreadMax, float Spread)
    {
        public TypeData(TerrainDecoration kind) : this(Reciprocal(kind.DensityMin), Reciprocal(kind.DensityMax), kind.Spread) { }

        private static float Reciprocal(float density) => density >= 0.000001f ? 1 / density : 1000000;
    }

    /// <summary>
    /// A surface in one pass. Four bits for each kind on it hold the buffer it goes to, counted from 1, and the number of the kind.
    /// </summary>
    public record struct LayerData(float Scale, uint Out4, uint Types4);

    private void RebuildTables(IReadOnlyList<HTerrainLayer?> layers)
    {
        _decorRemap.Clear();
        var types = new TypeData[MostTypes];
        var groups = new DecorationGroups(layers.Count);
        var surplus = 0;
        for (var id = 0; id < layers.Count; id++)
            foreach (var kind in layers[id]?.Decorations ?? [])
            {
                if (kind is null || kind.QualityThreshold > GraphicsQuality.Level)
                    continue;
                if (!_decorRemap.TryGetValue(kind, out var type))
                {
                    if (_decorRemap.Count == MostTypes)
                    {
                        surplus++;
                        continue;
                    }
                    _decorRemap[kind] = type = _decorRemap.Count;
                    types[type] = new(kind);
                }
                groups.Add(id, type);
            }
        if (surplus > 0)
            Log.Error($"{surplus} kinds of decorations are left out, {MostTypes} are supported.", this);
        _typeDataBuffer!.SetData<TypeData>(types);

        _passCount = 0;
        Span<int> chosen = stackalloc int[ItemsPerDispatch];
        while (groups.TakePass(chosen) is > 0 and var count)
        {
            if (_passCount == _passes.Count)
                _passes.Add(new());
            FillPass(_passes[_passCount++], chosen[..count], layers);
        }
    }

    private void FillPass(PassData pass, ReadOnlySpan<int> chosen, IReadOnlyList<HTerrainLayer?> layers)
    {
        Array.Clear(pass.Decorations);
        foreach (var (kind, type) in _decorRemap)
            if (chosen.IndexOf(type) is >= 0 and var slot)
                pass.Decorations[slot] = kind;

        var records = new LayerData[Math.Min(layers.Count, LayerBufferLength)];
        for (var id = 0; id < records.Length; id++)
        {
            if (layers[id] is not { } layer)
                continue;
            records[id].Scale = layer.Scale;
            foreach (var kind in layer.Decorations)
                if (kind is not null && _decorRemap.TryGetValue(kind, out var type) && chosen.IndexOf(type) is >= 0 and var slot)
                {
                    records[id].Out4 = records[id].Out4 << 4 | (uint)(slot + 1);
                    records[id].Types4 = records[id].Types4 << 4 | (uint)type;
                }
        }
        if (records.Length > 0)
            pass.LayerDataBuffer.SetData<LayerData>(records);
    }

    /// <summary>Two kinds that are placed together, and the places that the graphics card found for them.</summary>
    public sealed class PassData
    {
        public readonly InstanceBuffer[] Buffers = [new("InstancePositions0"), new("InstancePositions1")];
        public readonly TerrainDecoration?[] Decorations = new TerrainDecoration?[ItemsPerDispatch];
        public readonly GraphicsBuffer LayerDataBuffer = new(LayerBufferLength, RecordSize, name: "Layers");

        public void Dispose()
        {
            foreach (var buffer in Buffers)
                buffer.Dispose();
            LayerDataBuffer.Destroy();
        }
    }
}
