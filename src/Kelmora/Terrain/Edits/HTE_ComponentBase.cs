namespace Kelmora.Terrain;

/// <summary>
/// One step in the making of a land: stamps a shape into the terrain of the nearest <see cref="HTEApplier"/> above it.
/// </summary>
public abstract partial class HTE_ComponentBase : Component
{
    // A point off all axes, so that it moves with every change of the transform.
    private static readonly Vector3 Probe = new(12.345f, 1.2345f, 2.345f);

    /// <summary>The seed of everything random in the edit; 0 takes over that of an edit beside or above it.</summary>
    public int seed;

    private HTEApplier? _boundApplier;
    private int _hash;
    private int _tformhash;

    public int Seed => seed;

    public HTEApplier? BoundApplier => _boundApplier;

    /// <summary>How many cells beyond its declared area the edit may read or write.</summary>
    /// <remarks>0 for an edit whose every cell depends on that cell alone: it can be cut anywhere.</remarks>
    internal virtual int Reach => 0;

    /// <summary>Changes when the edit's settings change.</summary>
    public override int GetHashCode() => 0;

    /// <summary>Gets ready on the main thread, and declares what the edit will touch.</summary>
    public virtual AffectedRange Prepare(HTerrainSystem.HeightData heights) => AffectedRange.None;

    /// <summary>Schedules the work of the edit.</summary>
    public virtual JobHandle Apply(JobHandle dependency, HTerrainSystem.HeightData heights, ref ApplicationContext context) =>
        dependency;

    /// <summary>Called when the edit has moved, so that it drops what it has computed from its place.</summary>
    public virtual void NotifyTransformChanged() { }

    /// <summary>Has the terrain made anew. The applier knows the area that the edit covered before.</summary>
    public void MarkDirty()
    {
        if (_boundApplier is not null)
            _boundApplier.MarkDirty(this);
        else
            _hash = 0;
    }

    public void UpdateBinding() => SetBinding(GetAbove<HTEApplier>());

    public void SetBinding(HTEApplier? applier)
    {
        if (ReferenceEquals(applier, _boundApplier))
            return;

        _boundApplier?.RegisterComponent(this, false);
        _boundApplier = applier;
        _boundApplier?.RegisterComponent(this, true);
    }

    /// <summary>The edit's own seed, or that of the first edit beside it that has one, or that of the nearest edit above.</summary>
    public int GetSeed()
    {
        if (seed != 0)
            return seed;

        foreach (var component in SceneObject.Components)
        {
            if (component is HTE_ComponentBase { seed: not 0 } sibling)
                return sibling.seed;
        }

        return Transform.Parent?.SceneObject.GetAbove<HTE_ComponentBase>()?.seed ?? 0;
    }

    /// <summary>Whether the edit or its place has changed since the last call. For tools that watch edits.</summary>
    public bool CheckIsDirty()
    {
        var settings = GetHashCode();
        var isChanged = settings != _hash;
        _hash = settings;

        var place = HashPlace(Probe);
        if (place == _tformhash && !Transform.HasChanged)
            return isChanged;

        _tformhash = place;
        NotifyTransformChanged();
        return true;
    }

    public void ClearDirty() => Transform.HasChanged = false;

    /// <summary>
    /// Claims the kinds of ground that the edit paints, so that they keep their numbers even when the edit is not applied.
    /// </summary>
    internal virtual void ClaimTypes(in ApplicationContext context) { }

    protected int HashPlace(Vector3 local)
    {
        var world = Transform.PointToWorld(local);
        return world.X.GetHashCode() ^ (world.Y.GetHashCode() << 2) ^ (world.Z.GetHashCode() >> 2);
    }

    protected override void OnEnable()
    {
        UpdateBinding();
        MarkDirty();
    }

    protected override void OnDisable()
    {
        // The edit leaves before the land is made anew; otherwise it would be applied once more.
        var applier = _boundApplier;
        SetBinding(null);
        applier?.MarkDirty(this);
    }

    /// <summary>The table's number for a layer, or -1 when there is no room for another.</summary>
    protected static int ClaimType(in ApplicationContext context, HTerrainLayer layer)
    {
        var id = context.Typedata.RequireTypeId(layer.Name);
        if (id >= 0)
            context.Typedata.TerrainTypes[id].Type = layer.Flags;

        return id;
    }

    /// <summary>A height rounded to a whole number, as cells keep it in 32nds of a metre. Greater heights end at the limit.</summary>
    private protected static short ToRaw(float height) =>
        (short)Math.Clamp(MathF.Round(height), short.MinValue, short.MaxValue);
}
