namespace Kelmora.Engine.Graphics;

/// <summary>
/// Everything that one view shows: gathered, sorted, and joined into as few draw calls as possible. Opaque objects are
/// sorted by material and mesh, transparent ones from far to near. The arrays are reused from frame to frame.
/// </summary>
internal sealed class ViewList
{
    private struct Item
    {
        public Mesh Mesh;
        public int SubMesh;
        public Material Material;
        public PropertySet? Properties;
        public int FirstInstance;
        public int Count;
        public bool ReceivesShadows;
        public GraphicsBuffer? Arguments;
        public int ArgumentsOffset;
    }

    private readonly Plane[] _planes = new Plane[Frustum.PlaneCount];
    private readonly Plane[] _shadedPlanes = new Plane[Frustum.PlaneCount];
    private Item[] _items = new Item[256];
    private ulong[] _keys = new ulong[256];
    private int[] _order = new int[256];
    private Matrix[] _instances = new Matrix[1024];
    private DrawCommand[] _commands = new DrawCommand[256];
    private int _itemCount;
    private int _instanceCount;
    private int _commandCount;
    private int _firstTransparent;
    private Vector3 _eye;
    private Vector3 _forward;
    private bool _castersOnly;
    private float _smallest;
    private float _lowestShaded;

    /// <summary>The layers whose opaque objects are drawn, as far as the view's own layers include them.</summary>
    public int OpaqueLayers { get; set; } = -1;

    /// <summary>The layers whose transparent objects are drawn, as far as the view's own layers include them.</summary>
    public int TransparentLayers { get; set; } = -1;

    /// <summary>The lowest and highest point in the world of all objects that are drawn.</summary>
    public float Lowest { get; private set; }
    public float Highest { get; private set; }

    public ReadOnlySpan<Matrix> Instances => _instances.AsSpan(0, _instanceCount);
    public ReadOnlySpan<DrawCommand> Opaque => _commands.AsSpan(0, _firstTransparent);
    public ReadOnlySpan<DrawCommand> Transparent => _commands.AsSpan(_firstTransparent, _commandCount - _firstTransparent);

    /// <summary>
    /// Gathers the objects whose shadows can fall into a camera's view. Nothing in that view lies below the given
    /// height.
    /// </summary>
    public void GatherCasters(in SunShadow sun, int layers, in Matrix shaded, float lowest)
    {
        Frustum.GetPlanes(shaded, _shadedPlanes);
        _lowestShaded = lowest;
        Gather(sun.ViewProjection, sun.Eye, sun.Forward, layers, castersOnly: true, smallest: 0);
    }

    /// <summary>Gathers the objects in a view.</summary>
    /// <param name="smallest">Objects whose size is below this share of their distance are left out.</param>
    public void Gather(in Matrix viewProjection, Vector3 eye, Vector3 forward, int layers, float smallest) =>
        Gather(viewProjection, eye, forward, layers, castersOnly: false, smallest);

    private void Gather(in Matrix viewProjection, Vector3 eye, Vector3 forward, int layers, bool castersOnly, float smallest)
    {
        _smallest = smallest;
        Array.Clear(_items, 0, _itemCount);
        _itemCount = 0;
        _instanceCount = 0;
        _eye = eye;
        _forward = forward;
        _castersOnly = castersOnly;
        Lowest = float.PositiveInfinity;
        Highest = float.NegativeInfinity;
        Frustum.GetPlanes(viewProjection, _planes);

        foreach (var renderer in Renderer.Live)
            if ((layers & 1 << renderer.SceneObject.Layer) != 0)
                Add(renderer);
        foreach (ref readonly var draw in Draw.Queue.Draws)
            if ((layers & 1 << draw.Layer) != 0)
                Add(draw);
        foreach (var batches in InstanceBatches.Live)
            Add(batches, layers);
        Sort();
    }

    private void Add(Renderer renderer)
    {
        if (_castersOnly && !renderer.CastShadows || renderer.DrawnMesh is not { } mesh || !mesh.IsAlive())
            return;
        ref readonly var matrix = ref renderer.DrawnPlace;
        var bounds = renderer.DrawnBounds(mesh);
        if (!Sees(bounds) || bounds.Extents.Length() < _smallest * Vector3.Dot(bounds.Center - _eye, _forward))
            return;
        Include(bounds);
        var materials = renderer.Materials;
        var first = -1;
        for (var i = 0; i < mesh.SubMeshCount && i < materials.Length; i++)
            if (Wants(materials[i], renderer.SceneObject.Layer))
            {
                if (first < 0)
                    first = AddInstances(new ReadOnlySpan<Matrix>(in matrix));
                Add(mesh, i, materials[i]!, renderer.Properties, first, 1, renderer.ReceiveShadows, bounds.Center);
            }
    }

    private void Add(in QueuedDraw draw)
    {
        if (_castersOnly && (draw.Shadows & Shadows.Cast) == 0 || !Wants(draw.Material, draw.Layer) || !draw.Mesh.IsAlive())
            return;
        var receives = (draw.Shadows & Shadows.Receive) != 0;
        if (draw.Arguments is not null)
        {
            if (!Sees(draw.Bounds))
                return;
            Include(draw.Bounds);
            ref var item = ref Add(draw.Mesh, draw.SubMesh, draw.Material, draw.Properties, 0, 0, receives, draw.Bounds.Center);
            item.Arguments = draw.Arguments;
            item.ArgumentsOffset = draw.ArgumentsOffset;
            return;
        }
        var matrices = Draw.Queue.MatricesOf(draw);
        // Checking many instances one by one would cost more than drawing those out of view.
        if (matrices.Length == 1 && !Sees(draw.Mesh.Bounds.Transformed(matrices[0])))
            return;
        // For many instances, about 16 of them are enough to find the heights.
        for (var i = 0; i < matrices.Length; i += 1 + matrices.Length / 16)
            Include(draw.Mesh.Bounds.Transformed(matrices[i]));
        Add(draw.Mesh, draw.SubMesh, draw.Material, draw.Properties, AddInstances(matrices), matrices.Length, receives, matrices[0].Translation);
    }

    private void Add(InstanceBatches group, int layers)
    {
        var isAnyShown = false;
        foreach (var batch in group.Batches)
            isAnyShown |= IsShown(batch, layers);
        if (!isAnyShown)
            return;
        group.Visible.Prepare(group.Batches);
        try
        {
            group.Culling.Cull(_planes, group.Visible);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return;
        }
        for (var b = 0; b < group.Batches.Count; b++)
        {
            var batch = group.Batches[b];
            var shown = group.Visible.Shown(b);
            if (shown.IsEmpty || !IsShown(batch, layers))
                continue;
            Include(batch.Bounds);
            var first = _instanceCount;
            GrowInstances(shown.Length);
            var target = _instances.AsSpan(first, shown.Length);
            for (var i = 0; i < shown.Length; i++)
                target[i] = batch.Matrices[shown[i]];
            Add(batch.Mesh, batch.SubMesh, batch.Material, batch.Properties, first, shown.Length, (batch.Shadows & Shadows.Receive) != 0, batch.Bounds.Center);
        }
    }

    private bool Sees(in Bounds bounds) => Frustum.Sees(_planes, bounds) && (!_castersOnly || Frustum.Sees(_shadedPlanes, WithShadow(bounds)));

    /// <summary>The box around an object and its shadow, down to the lowest height that is in view.</summary>
    private Bounds WithShadow(in Bounds bounds)
    {
        var height = MathF.Max(bounds.Center.Y + bounds.Extents.Y - _lowestShaded, 0);
        var way = _forward * (height / MathF.Max(-_forward.Y, 0.001f));
        return new(bounds.Center + way / 2, bounds.Extents + Vector3.Abs(way) / 2);
    }

    private void Include(in Bounds bounds)
    {
        Lowest = MathF.Min(Lowest, bounds.Center.Y - bounds.Extents.Y);
        Highest = MathF.Max(Highest, bounds.Center.Y + bounds.Extents.Y);
    }

    private bool IsShown(InstanceBatch batch, int layers) =>
        (layers & 1 << batch.Layer) != 0 && (!_castersOnly || (batch.Shadows & Shadows.Cast) != 0)
        && Wants(batch.Material, batch.Layer) && batch.Mesh.IsAlive();

    private bool Wants(Material? material, int layer)
    {
        if (!material.IsAlive())
            return false;
        var isTransparent = material.DrawQueue >= ShaderState.FirstTransparentQueue;
        return !(isTransparent && _castersOnly) && ((isTransparent ? TransparentLayers : OpaqueLayers) & 1 << layer) != 0;
    }

    private ref Item Add(Mesh mesh, int subMesh, Material material, PropertySet? properties, int first, int count, bool receivesShadows, Vector3 center)
    {
        if (_itemCount == _items.Length)
        {
            Array.Resize(ref _items, _itemCount * 2);
            Array.Resize(ref _keys, _itemCount * 2);
            Array.Resize(ref _order, _itemCount * 2);
        }
        _keys[_itemCount] = KeyOf(mesh, material, properties, center, _itemCount);
        _order[_itemCount] = _itemCount;
        ref var item = ref _items[_itemCount++];
        item.Mesh = mesh;
        item.SubMesh = subMesh;
        item.Material = material;
        item.Properties = properties;
        item.FirstInstance = first;
        item.Count = count;
        item.ReceivesShadows = receivesShadows;
        return ref item;
    }

    /// <summary>
    /// The key that decides the order of drawing. The queue comes first. Then opaque objects go by shader, material and
    /// mesh, so that equal ones can be drawn together, and transparent ones by distance, the farthest first.
    /// </summary>
    private ulong KeyOf(Mesh mesh, Material material, PropertySet? properties, Vector3 center, int index)
    {
        var queue = (ulong)Math.Clamp(material.DrawQueue, 0, 0xFFFF) << 48;
        if (material.DrawQueue < ShaderState.FirstTransparentQueue)
        {
            // Objects with properties of their own are sorted behind equal ones without, which can then be drawn
            // together.
            var own = properties is null ? 0ul : 1;
            return queue | Bits(material.Shader.InstanceId, 8) << 40 | Bits(material.InstanceId, 20) << 20 | Bits(mesh.InstanceId, 19) << 1 | own;
        }
        // The bits of positive floats, read as whole numbers, have the same order as the floats.
        var distance = MathF.Max(Vector3.Dot(center - _eye, _forward) + 10000, 0);
        return queue | (ulong)(uint.MaxValue - BitConverter.SingleToUInt32Bits(distance)) << 16 | Bits(index, 16);

        static ulong Bits(int value, int count) => (uint)value & (1u << count) - 1;
    }

    private void Sort()
    {
        _keys.AsSpan(0, _itemCount).Sort(_order.AsSpan(0, _itemCount));
        if (_commands.Length < _itemCount)
            _commands = new DrawCommand[_items.Length];
        Array.Clear(_commands, 0, _commandCount);
        _commandCount = 0;
        _firstTransparent = -1;
        for (var i = 0; i < _itemCount;)
        {
            ref var item = ref _items[_order[i]];
            if (_firstTransparent < 0 && item.Material.DrawQueue >= ShaderState.FirstTransparentQueue)
                _firstTransparent = _commandCount;
            var mirrored = IsMirrored(item);
            var end = i + 1;
            while (end < _itemCount && CanJoin(item, _items[_order[end]], mirrored))
                end++;
            var first = item.FirstInstance;
            if (end - i > 1)
            {
                first = _instanceCount;
                GrowInstances(end - i);
                for (var j = i; j < end; j++)
                    _instances[first + j - i] = _instances[_items[_order[j]].FirstInstance];
            }
            _commands[_commandCount++] = new(item.Mesh, item.SubMesh, item.Material, item.Properties, first, Math.Max(end - i, item.Count))
            {
                ReceivesShadows = item.ReceivesShadows, IsMirrored = mirrored, Arguments = item.Arguments, ArgumentsOffset = item.ArgumentsOffset,
            };
            i = end;
        }
        if (_firstTransparent < 0)
            _firstTransparent = _commandCount;
    }

    private bool CanJoin(in Item a, in Item b, bool mirrored) =>
        a.Count == 1 && b.Count == 1 && ReferenceEquals(a.Mesh, b.Mesh) && a.SubMesh == b.SubMesh && ReferenceEquals(a.Material, b.Material)
        && a.Properties is null && b.Properties is null && a.ReceivesShadows == b.ReceivesShadows && IsMirrored(b) == mirrored;

    private bool IsMirrored(in Item item)
    {
        if (item.Count == 0)
            return false;
        ref readonly var m = ref _instances[item.FirstInstance];
        return Vector3.Dot(Vector3.Cross(m.AxisX, m.AxisY), m.AxisZ) < 0;
    }

    private int AddInstances(ReadOnlySpan<Matrix> matrices)
    {
        var first = _instanceCount;
        GrowInstances(matrices.Length);
        matrices.CopyTo(_instances.AsSpan(first));
        return first;
    }

    private void GrowInstances(int by)
    {
        _instanceCount += by;
        if (_instances.Length < _instanceCount)
            Array.Resize(ref _instances, Math.Max(_instanceCount, _instances.Length * 2));
    }
}
