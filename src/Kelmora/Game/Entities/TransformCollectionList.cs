namespace Kelmora;

/// <summary>The points of several collections under one running number.</summary>
public class TransformCollectionList : Component
{
    private readonly List<TransformCollection> _collections = [];

    /// <summary>One of the points; invalid past the last.</summary>
    public readonly record struct TransformPoint(TransformCollection? Collection, int PointId)
    {
        [MemberNotNullWhen(true, nameof(Collection))]
        public bool IsValid => Collection is not null;

        public Vector3 WorldPosition => GetWorldPosition();

        public Vector3 GetWorldPosition() => Collection!.GetWorldPosition(PointId);
    }

    public int Count { get; private set; }

    /// <summary>A collection may register more than once.</summary>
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
