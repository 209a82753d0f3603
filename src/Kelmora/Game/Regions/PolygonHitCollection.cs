using Kelmora.Foundation;

namespace Kelmora;

/// <summary>
/// Finds the areas that a moving point enters and leaves. They are checked only when the point has moved far enough
/// to have crossed a border.
/// </summary>
public sealed class PolygonHitCollection<T> where T : class, IPolygonEnterable
{
    private const float ShortestMoveSqr = 0.5f;
    private const float BorderSqr = 0.01f;

    private readonly List<T> _items = [];
    private Vector3 _previousPos;
    private float _previousDst2;

    public bool RegisterItem(T item, bool enable)
    {
        _items.AddRemove(item, enable);
        if (enable)
            _previousDst2 = -1;
        return enable;
    }

    /// <summary>Checks all areas, and lists those that the point has entered or left.</summary>
    public Updater BeginUpdate(Vector3 pos)
    {
        var (x, z) = (pos.X - _previousPos.X, pos.Z - _previousPos.Z);
        if (x * x + z * z < MathF.Max(_previousDst2, ShortestMoveSqr))
            return default;
        _previousPos = pos;
        _previousDst2 = float.MaxValue;
        return new Updater(this, pos);
    }

    public struct Updater(PolygonHitCollection<T> collection, Vector3 position)
    {
        private int _index = -1;

        public readonly T Current => collection._items[_index];

        public readonly Updater GetEnumerator() => this;

        public bool MoveNext()
        {
            if (collection is null)
                return false;
            while (++_index < collection._items.Count)
            {
                var item = Current;
                // The height of the position is ignored, because a squad on a hill is no farther from the border.
                var distance = item.GetSignedDistanceSquaredTo(item is Component area ? position with { Y = area.Transform.Position.Y } : position);
                collection._previousDst2 = MathF.Min(collection._previousDst2, distance);
                var entered = distance <= BorderSqr;
                if (entered == item.IsEntered)
                    continue;
                item.IsEntered = entered;
                return true;
            }
            return false;
        }
    }
}
