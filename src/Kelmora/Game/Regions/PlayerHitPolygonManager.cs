using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Units;

namespace Kelmora;

/// <summary>
/// Notifies areas when the squad enters and leaves them. They are checked only when the squad has moved far enough
/// to have crossed a border.
/// </summary>
public sealed class PlayerHitPolygonManager : Component
{
    private const float LookAtOnce = -1;
    private const float ShortestMoveSqr = 2;

    private readonly List<Instance> _items = [];
    private Vector3 _lastPosition;
    private float _previousDstToVolume = LookAtOnce;

    public Squad? Squad { get; private set; }

    /// <summary>
    /// An area and the listener that is notified. After its removal the listener isn't notified any more, even
    /// when the squad is inside.
    /// </summary>
    public readonly record struct Instance(Polygon2DBase Polygon, IHitPolygon Callback)
    {
        /// <summary>True when the squad is inside the area.</summary>
        public bool IsActive { get; init; }

        public bool Equals(Instance other) => ReferenceEquals(Polygon, other.Polygon) && ReferenceEquals(Callback, other.Callback);

        public override int GetHashCode() => HashCode.Combine(Polygon, Callback);
    }

    public void Initialise(Squad? squad)
    {
        Squad = squad;
        _previousDstToVolume = LookAtOnce;
    }

    public void RegisterItem<T>(T item, bool enable) where T : Polygon2DBase, IHitPolygon => RegisterItem(item, item, enable);

    public void RegisterItem(Polygon2DBase polygon, IHitPolygon callback, bool enable) => RegisterItem(new(polygon, callback), enable);

    public void RegisterItem(Instance item, bool enable)
    {
        _items.AddRemove(item, enable);
        if (!enable)
            return;
        Enabled = true;
        _previousDstToVolume = LookAtOnce;
    }

    protected override void OnFrame()
    {
        if (Squad is not { } squad)
            return;
        if (_items.Count == 0)
        {
            Enabled = false;
            return;
        }
        var position = squad.GetPosition();
        if (_previousDstToVolume >= 0
            && Vector3.DistanceSquared(position, _lastPosition) < MathF.Max(_previousDstToVolume * _previousDstToVolume / 2, ShortestMoveSqr))
            return;
        _lastPosition = position;
        _previousDstToVolume = float.MaxValue;
        var nearest = float.MaxValue;
        for (var i = _items.Count - 1; i >= 0; i = Math.Min(i, _items.Count) - 1)
            nearest = MathF.Min(nearest, MathF.Abs(Look(i, squad, position)));
        // An area that a callback added has set this to a negative value, so that it is checked in the next frame.
        _previousDstToVolume = MathF.Min(_previousDstToVolume, MathF.Sqrt(nearest));
    }

    private float Look(int index, Squad squad, Vector3 position)
    {
        var item = _items[index];
        var distance = item.Polygon.GetSignedDistanceSquaredTo(position);
        var isInside = distance <= 0;
        if (isInside == item.IsActive)
            return distance;
        _items[index] = item with { IsActive = isInside };
        try { item.Callback.RegisterHit(squad, isInside); }
        catch (Exception error) { Log.Exception(error, item.Polygon); }
        return distance;
    }
}
