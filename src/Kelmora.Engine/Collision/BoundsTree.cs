namespace Kelmora.Engine.Collision;

/// <summary>
/// Finds items, which are numbers, by their axis-aligned boxes: along a ray, or around a point. The tree stays balanced
/// while items are added and removed.
/// </summary>
internal sealed partial class BoundsTree
{
    private const int None = -1;

    // Takes the place of smaller parts of a direction: a ray along an axis would otherwise lead to a division by 0.
    private const float Smallest = 1e-20f;

    private Node[] _nodes = new Node[16];
    private int _root = None;
    private int _free = None;
    private int _used;

    /// <summary>Divides 1 by each component of a direction.</summary>
    public static Vector3 Invert(Vector3 direction) => new(Invert(direction.X), Invert(direction.Y), Invert(direction.Z));

    /// <summary>Adds an item with its box. Returns the leaf, by which the item can be changed and removed.</summary>
    public int Add(Vector3 min, Vector3 max, int item)
    {
        var leaf = Take();
        _nodes[leaf] = new Node { Min = min, Max = max, Parent = None, Left = None, Item = item };
        Insert(leaf);
        return leaf;
    }

    public void Remove(int leaf)
    {
        var parent = _nodes[leaf].Parent;
        Free(leaf);
        if (parent == None)
        {
            _root = None;
            return;
        }
        var sibling = _nodes[parent].Left == leaf ? _nodes[parent].Right : _nodes[parent].Left;
        var above = _nodes[parent].Parent;
        Free(parent);
        _nodes[sibling].Parent = above;
        if (above == None)
        {
            _root = sibling;
            return;
        }
        ReplaceChild(above, parent, sibling);
        RefitFrom(above);
    }

    public void Renumber(int leaf, int item) => _nodes[leaf].Item = item;

    public bool Contains(int leaf, Vector3 min, Vector3 max)
    {
        ref readonly var node = ref _nodes[leaf];
        return Vector3.Min(node.Min, min) == node.Min && Vector3.Max(node.Max, max) == node.Max;
    }

    private static float Invert(float part) => 1 / (MathF.Abs(part) < Smallest ? Smallest : part);

    private void Insert(int leaf)
    {
        if (_root == None)
        {
            _root = leaf;
            return;
        }
        var sibling = FindSibling(_nodes[leaf].Min, _nodes[leaf].Max);
        var above = _nodes[sibling].Parent;
        var parent = Take();
        _nodes[parent] = new Node { Parent = above, Left = sibling, Right = leaf };
        _nodes[sibling].Parent = parent;
        _nodes[leaf].Parent = parent;
        if (above == None)
            _root = parent;
        else
            ReplaceChild(above, sibling, parent);
        RefitFrom(parent);
    }

    /// <summary>Finds the node beside which a new box makes the boxes above it grow least.</summary>
    private int FindSibling(Vector3 min, Vector3 max)
    {
        var at = _root;
        while (!_nodes[at].IsLeaf)
        {
            ref readonly var node = ref _nodes[at];
            var united = Area(Vector3.Min(node.Min, min), Vector3.Max(node.Max, max));
            var inherited = 2 * (united - Area(node.Min, node.Max));
            var left = Growth(node.Left, min, max) + inherited;
            var right = Growth(node.Right, min, max) + inherited;
            if (2 * united < MathF.Min(left, right))
                break;
            at = left < right ? node.Left : node.Right;
        }
        return at;
    }

    private float Growth(int index, Vector3 min, Vector3 max)
    {
        ref readonly var node = ref _nodes[index];
        var united = Area(Vector3.Min(node.Min, min), Vector3.Max(node.Max, max));
        return node.IsLeaf ? united : united - Area(node.Min, node.Max);
    }

    private static float Area(Vector3 min, Vector3 max)
    {
        var size = max - min;
        return size.X * size.Y + size.Y * size.Z + size.Z * size.X;
    }

    private void RefitFrom(int at)
    {
        while (at != None)
        {
            at = Balance(at);
            Refit(at);
            at = _nodes[at].Parent;
        }
    }

    private void Refit(int at)
    {
        ref var node = ref _nodes[at];
        ref readonly var left = ref _nodes[node.Left];
        ref readonly var right = ref _nodes[node.Right];
        node.Min = Vector3.Min(left.Min, right.Min);
        node.Max = Vector3.Max(left.Max, right.Max);
        node.Height = 1 + Math.Max(left.Height, right.Height);
    }

    /// <summary>
    /// When the depths of a node's two children differ by more than one level, lifts the deeper child above the node.
    /// Returns the node that is on top afterwards.
    /// </summary>
    private int Balance(int at)
    {
        var lean = _nodes[_nodes[at].Right].Height - _nodes[_nodes[at].Left].Height;
        if (lean is >= -1 and <= 1)
            return at;
        var up = lean > 0 ? _nodes[at].Right : _nodes[at].Left;
        var above = _nodes[at].Parent;
        _nodes[up].Parent = above;
        if (above == None)
            _root = up;
        else
            ReplaceChild(above, at, up);

        // The deeper grandchild stays under the lifted child, the other one moves under the old node.
        var (deep, flat) = (_nodes[up].Left, _nodes[up].Right);
        if (_nodes[deep].Height < _nodes[flat].Height)
            (deep, flat) = (flat, deep);
        _nodes[up].Left = at;
        _nodes[up].Right = deep;
        _nodes[at].Parent = up;
        ReplaceChild(at, up, flat);
        _nodes[flat].Parent = at;
        Refit(at);
        return up;
    }

    private void ReplaceChild(int parent, int old, int child)
    {
        if (_nodes[parent].Left == old)
            _nodes[parent].Left = child;
        else
            _nodes[parent].Right = child;
    }

    private int Take()
    {
        if (_free != None)
        {
            var free = _free;
            _free = _nodes[free].Parent;
            return free;
        }
        if (_used == _nodes.Length)
            Array.Resize(ref _nodes, _used * 2);
        return _used++;
    }

    private void Free(int index)
    {
        _nodes[index].Parent = _free;
        _free = index;
    }

    private struct Node
    {
        public Vector3 Min;
        public int Parent;
        public Vector3 Max;
        public int Left;
        public int Right;
        public int Item;
        public int Height;

        public readonly bool IsLeaf => Left == None;
    }
}
