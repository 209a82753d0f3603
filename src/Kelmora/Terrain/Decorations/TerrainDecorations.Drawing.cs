using Kelmora.Engine.Graphics;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

// Draws what the graphics card has placed, without asking it how many there are.
public partial class TerrainDecorations
{
    private const uint ReadbackAwaiting = uint.MaxValue;
    private const uint ReadbackFailed = uint.MaxValue - 1;
    private const int MostInstances = 50_000;
    private const int InstanceSize = 16;
    private const int CountOffset = 4;

    private readonly Dictionary<TerrainDecoration, DecorationTypeCache> _decorCache = [];

    private void UpdateReadbacks()
    {
        foreach (var pass in _passes)
            foreach (var buffer in pass.Buffers)
                buffer.UpdateReadback();
    }

    private void DrawPass(PassData pass, Bounds bounds)
    {
        for (var slot = 0; slot < pass.Decorations.Length; slot++)
        {
            if (pass.Decorations[slot] is not { } kind || pass.Buffers[slot].Count == 0)
                continue;
            _materialProperties.SetBuffer("InstanceBuffer", pass.Buffers[slot].Buffer);
            var cache = RequireCache(kind);
            for (var i = 0; i < cache.Model.Count; i++)
            {
                var part = cache.Model[i];
                var shadows = EnableFoliageShadows && part.CastShadows ? Shadows.Cast : Shadows.None;
                if (kind.DepthPrepassMaterial is { } prepass)
                {
                    Draw.Indirect(part.Mesh, 0, prepass, bounds, cache.ArgsBuffer[i], 0, _materialProperties, 0, shadows);
                    shadows = Shadows.None;
                }
                if (part.ReceiveShadows)
                    shadows |= Shadows.Receive;
                Draw.Indirect(part.Mesh, 0, part.Material, bounds, cache.ArgsBuffer[i], 0, _materialProperties, 0, shadows);
            }
        }
    }

    private DecorationTypeCache RequireCache(TerrainDecoration kind)
    {
        if (!_decorCache.TryGetValue(kind, out var cache))
            _decorCache[kind] = cache = new(kind);
        return cache;
    }

    /// <summary>The model of a kind, and for each part of it how the graphics card has to draw it.</summary>
    private sealed class DecorationTypeCache
    {
        public readonly InstancedMesh.ModelData Model;
        public readonly GraphicsBuffer[] ArgsBuffer;

        public DecorationTypeCache(TerrainDecoration kind)
        {
            Model = InstancedMesh.BuildMeshData(kind.Template, bakeTransforms: true) ?? [];
            ArgsBuffer = new GraphicsBuffer[Model.Count];
            for (var i = 0; i < ArgsBuffer.Length; i++)
            {
                var part = Model[i].Mesh.GetSubMesh(0);
                ArgsBuffer[i] = new(5, sizeof(uint), BufferKind.Arguments, "Decor_" + Model[i].Mesh.Name);
                ArgsBuffer[i].SetData<uint>([(uint)part.IndexCount, 0, (uint)part.IndexStart, (uint)part.BaseVertex, 0]);
            }
        }

        public void Dispose()
        {
            foreach (var arguments in ArgsBuffer)
                arguments.Destroy();
        }
    }

    /// <summary>The places on the graphics card, and what is known here of their number.</summary>
    public sealed class InstanceBuffer(string name)
    {
        public readonly string Name = name;
        public readonly GraphicsBuffer Buffer = new(MostInstances, InstanceSize, BufferKind.Append, name);

        // Kept for the next request, which is mostly the same.
        private Readback? _countReadback;
        private GraphicsBuffer? _asked;
        private bool _isAwaited;
        private GraphicsBuffer? _arguments;
        private bool _isOutdated;

        /// <summary>How many places there are; higher than any real count while the number is not known.</summary>
        public uint Count { get; private set; }

        public bool IsCountKnown => Count < ReadbackFailed;

        internal void UpdateReadback()
        {
            if (!_isAwaited || _countReadback is not { IsDone: true } read)
                return;
            _isAwaited = false;
            if (_isOutdated)
                Read();
            else
                Count = read.HasFailed ? ReadbackFailed : read.Data<uint>()[CountOffset / sizeof(uint)];
        }

        /// <summary>Copies the count into the arguments for drawing, without reading it here.</summary>
        internal void CopyCount(ReadOnlySpan<GraphicsBuffer> arguments)
        {
            foreach (var part in arguments)
                Buffer.CopyCount(part, CountOffset);
            Count = ReadbackAwaiting;
            _arguments = arguments.Length > 0 ? arguments[0] : null;
            // One request at a time: decorations are placed anew faster than the graphics card answers.
            _isOutdated = true;
            if (!_isAwaited)
                Read();
        }

        internal void Dispose()
        {
            _countReadback?.Wait();
            _countReadback = null;
            Buffer.Destroy();
        }

        private void Read()
        {
            _isOutdated = false;
            _isAwaited = _arguments is not null;
            if (_countReadback is not null && _asked == _arguments)
                _countReadback.Repeat();
            else
            {
                _countReadback = _arguments?.Read(0, 5 * sizeof(uint));
                _asked = _arguments;
            }
        }
    }
}
