namespace Kelmora.Engine.Collision;

/// <summary>
/// A shape that rays and overlaps find while it is live, on the layer of its object. It follows its transform.
/// </summary>
public abstract class Collider : Component
{
    private Action? _onMoved;

    /// <summary>Its place among the live colliders, or -1.</summary>
    internal int Index = -1;

    /// <summary>Its leaf in the tree, or -1 while it has no place in the world.</summary>
    internal int Leaf = -1;

    /// <summary>It waits for a new place in the tree.</summary>
    internal bool IsStale;

    protected override void OnEnable()
    {
        Colliders.Join(this);
        Transform.Moved += _onMoved ??= Refit;
    }

    protected override void OnDisable()
    {
        Transform.Moved -= _onMoved;
        Colliders.Leave(this);
    }

    /// <summary>The shape or its place changed.</summary>
    protected void Refit()
    {
        if (Index >= 0 && !IsStale)
            Colliders.MarkStale(this);
    }

    /// <summary>Takes up its present place and says what box it fills.</summary>
    internal abstract Bounds Place();

    /// <summary>Where a ray enters it, within the distance. A ray that starts inside a solid shape does not.</summary>
    internal abstract bool Hit(Ray ray, float maxDistance, out float distance);

    internal abstract bool Touches(Vector3 centre, float radius);
}
