using System.Runtime.InteropServices;
using Kelmora.Mathematics;

namespace Kelmora.Zombies;

public partial class ZB_Pathfind
{
    public enum Modes : byte
    {
        Walk = 0,
        Run = 1,
    }

    /// <summary>The way of one zombie.</summary>
    public struct Instance
    {
        public static readonly Instance Default = new() { PathPoints = new IndexRange(-1, -1), NextBehaviour = -1 };

        /// <summary>The points of the way. A single point is a destination, to which the way has yet to be found.</summary>
        public IndexRange PathPoints;

        /// <summary>The index of the next corner.</summary>
        public short Iterator;

        /// <summary>The behaviour that follows; -1 for the usual one.</summary>
        public sbyte NextBehaviour;

        public Modes Mode;
    }

    /// <summary>The ways of all zombies, by record index. Set before a zombie is switched to this behaviour.</summary>
    public sealed class PathingData
    {
        private NativeList<Instance> _instances = new(32);
        private NativeSparseArray<Vector3> _points = new(256);

        /// <summary>The way of a zombie. The reference is valid until another zombie is asked for.</summary>
        public ref Instance RequireIndex(int index)
        {
            while (_instances.Length <= index)
                _instances.Add(Instance.Default);
            return ref _instances[index];
        }

        public void SetTargetLocation(int index, Vector3 location)
        {
            ref var instance = ref RequireIndex(index);
            Return(ref instance);
            instance.PathPoints = _points.Allocate(1);
            _points[instance.PathPoints.start] = location;
            instance.Iterator = 0;
        }

        public void SetMode(int index, Modes mode) => RequireIndex(index).Mode = mode;

        public void SetNextBehaviour(int index, int behaviourId) => RequireIndex(index).NextBehaviour = (sbyte)behaviourId;

        public ReadOnlySpan<Vector3> GetPoints(in Instance instance) =>
            instance.PathPoints.length > 0 ? _points.Items.AsSpan().Slice(instance.PathPoints.start, instance.PathPoints.length) : default;

        internal void SetPoints(ref Instance instance, List<Vector3> points)
        {
            Return(ref instance);
            instance.PathPoints = _points.Allocate(points.Count);
            CollectionsMarshal.AsSpan(points).CopyTo(_points.Items.AsSpan()[instance.PathPoints.start..]);
            instance.Iterator = 0;
        }

        internal void Clear(int index)
        {
            ref var instance = ref RequireIndex(index);
            Return(ref instance);
            instance = Instance.Default;
        }

        internal void Dispose()
        {
            _instances.Dispose();
            _points.Dispose();
        }

        private void Return(ref Instance instance)
        {
            if (instance.PathPoints.length > 0)
                _points.Return(ref instance.PathPoints);
        }
    }
}
