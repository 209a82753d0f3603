namespace Kelmora;

/// <summary>Combines the points of several collections into one list.</summary>
public class TransformCollectionList : Component
{
    private readonly List<TransformCollection> _collections = [];

    /// <summary>A point of the list. It is invalid when the requested index was too high.</summary>
    public readonly record struct TransformPoint(TransformCollection? Collection, int PointId)
    {
        [MemberNotNullWhen(true, nameof(Collection))]
        public bool IsValid => Collection is not null;

        public Vector3 WorldPosition => GetWorldPosition();

        public Vector3 GetWorldPosition() => Collection!.GetWorldPosition(PointId);
    }

    public int Count { get; private set; }

    /// <summary>Adds or removes the points of a collection. The same collection can be added more than once.</summary>
    public void RegisterCollection(TransformCollection collection, bool enable)
    {
        if (enable)
        {
            _collections.Add(collection);
            Count += collection.Count;
        }
        else if (_collections.LastIndexOf(collection) is >= 0 and var index)
        {
            _collections.RemoveAt(index);
            Count -= collection.Count;
        }
    }

    public TransformPoint Get(int pointId)
    {
        foreach (var collection in _collections)
        {
            if (pointId < collection.Count)
                return new TransformPoint(collection, pointId);
            pointId -= collection.Count;
        }
        return default;
    }

    public void ApplyToTransform(int pointId, Transform transform)
    {
        var point = Get(pointId);
        point.Collection!.ApplyToTransform(point.PointId, transform);
    }
}
