using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Units;

namespace Kelmora;

/// <summary>Notifies areas when the squad enters and leaves them.</summary>
public sealed class PlayerHitPolygonManager : Component
{
    private readonly List<Instance> _items = [];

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

    public void Initialise(Squad? squad) => Squad = squad;

    public void RegisterItem<T>(T item, bool enable) where T : Polygon2DBase, IHitPolygon => RegisterItem(item, item, enable);

    public void RegisterItem(Polygon2DBase polygon, IHitPolygon callback, bool enable) => RegisterItem(new(polygon, callback), enable);

    public void RegisterItem(Instance item, bool enable) => _items.AddRemove(item, enable);

    protected override void OnFrame()
    {
        if (Squad is not { } squad)
            return;
        var position = squad.GetPosition();
        for (var i = _items.Count - 1; i >= 0; i = Math.Min(i, _items.Count) - 1)
            Look(i, squad, position);
    }

    private void Look(int index, Squad squad, Vector3 position)
    {
        var item = _items[index];
        var isInside = item.Polygon.GetContains(position);
        if (isInside == item.IsActive)
            return;
        _items[index] = item with { IsActive = isInside };
        try { item.Callback.RegisterHit(squad, isInside); }
        catch (Exception error) { Log.Exception(error, item.Polygon); }
    }
}
