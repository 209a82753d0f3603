using System.Runtime.CompilerServices;

namespace Kelmora.Engine.Collision;

internal sealed partial class BoundsTree
{
    // The tree is balanced, so this depth is enough for more items than fit into memory.
    private const int Deepest = 64;

    public RayWalk Along(Vector3 origin, Vector3 direction) => new(this, origin, Invert(direction));

    public BoxWalk Within(Vector3 min, Vector3 max) => new(this, min, max);

    /// <summary>Goes through the items whose boxes a ray crosses, roughly the nearest first.</summary>
    public ref struct RayWalk
    {
        private readonly Node[] _nodes;
        private readonly Vector3 _origin;
        private readonly Vector3 _slope;
        private Stack<Step> _steps;
        private int _count;

        internal RayWalk(BoundsTree tree, Vector3 origin, Vector3 slope)
        {
            _nodes = tree._nodes;
            _origin = origin;
            _slope = slope;
            if (tree._root != None)
                _steps[_count++] = new(tree._root, Enter(tree._root));
        }

        public int Item { get; private set; }

        /// <summary>
        /// Moves on to the next item whose box the ray enters within the distance. Returns false when there is none.
        /// </summary>
        public bool Next(float maxDistance)
        {
            while (_count > 0)
            {
                var step = _steps[--_count];
                // A missed box has an infinite distance, and has to be skipped even when the allowed distance is
                // infinite, too.
                if (!(step.Enter <= maxDistance) || step.Enter == float.PositiveInfinity)
                    continue;
                ref readonly var node = ref _nodes[step.Node];
                if (node.IsLeaf)
                {
                    Item = node.Item;
                    return true;
                }
                Step left = new(node.Left, Enter(node.Left)), right = new(node.Right, Enter(node.Right));
                if (left.Enter < right.Enter)
                    (left, right) = (right, left);
                _steps[_count++] = left;
                _steps[_count++] = right;
            }
            return false;
        }

        private readonly float Enter(int index)
        {
            ref readonly var node = ref _nodes[index];
            Vector3 a = (node.Min - _origin) * _slope, b = (node.Max - _origin) * _slope;
            Vector3 near = Vector3.Min(a, b), far = Vector3.Max(a, b);
            var enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0));
            return enter <= MathF.Min(far.X, MathF.Min(far.Y, far.Z)) ? enter : float.PositiveInfinity;
        }
    }

    /// <summary>Goes through the items whose boxes overlap a given box.</summary>
    public ref struct BoxWalk
    {
        private readonly Node[] _nodes;
        private readonly Vector3 _min;
        private readonly Vector3 _max;
        private Stack<int> _steps;
        private int _count;

        internal BoxWalk(BoundsTree tree, Vector3 min, Vector3 max)
        {
            _nodes = tree._nodes;
            _min = min;
            _max = max;
            if (tree._root != None)
                _steps[_count++] = tree._root;
        }

        public int Item { get; private set; }

        public bool Next()
        {
            while (_count > 0)
            {
                ref readonly var node = ref _nodes[_steps[--_count]];
                if (Vector3.Min(node.Min, _max) != node.Min || Vector3.Max(node.Max, _min) != node.Max)
                    continue;
                if (node.IsLeaf)
                {
                    Item = node.Item;
                    return true;
                }
                _steps[_count++] = node.Left;
                _steps[_count++] = node.Right;
            }
            return false;
        }
    }

    private readonly record struct Step(int Node, float Enter);

    [InlineArray(Deepest)]
    private struct Stack<T>
    {
        private T _first;
    }
}
