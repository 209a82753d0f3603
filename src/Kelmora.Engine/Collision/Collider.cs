namespace Kelmora.Engine.Collision;

/// <summary>
/// A shape that is found by rays and overlap queries while it is live, on the layer of its object. It follows its
/// transform.
/// </summary>
public abstract class Collider : Component
{
    private Action? _onMoved;

    /// <summary>The index in the list of live colliders, or -1 while the collider is not live.</summary>
    internal int Index = -1;

    /// <summary>The collider's leaf in the tree, or -1 while it is not in the tree.</summary>
    internal int Leaf = -1;

    /// <summary>True when the collider's box in the tree has to be updated before the next query.</summary>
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

    /// <summary>
    /// Has the collider's box updated before the next query, because its shape or placement has changed.
    /// </summary>
    protected void Refit()
    {
        if (Index >= 0 && !IsStale)
            Colliders.MarkStale(this);
    }

    /// <summary>Takes over the present placement, and returns the box around the shape.</summary>
    internal abstract Bounds Place();

    /// <summary>
    /// Whether a ray enters the shape within the distance, and at which distance. A ray that starts inside a solid
    /// shape doesn't hit it.
    /// </summary>
    internal abstract bool Hit(Ray ray, float maxDistance, out float distance);

    internal abstract bool Touches(Vector3 centre, float radius);
}
