namespace Kelmora.Terrain;

/// <summary>
/// A terrain on top of a stored one. It starts as a copy and follows every change, so that edits can be made here and
/// undone by copying again.
/// </summary>
public sealed class HTerrainDataLayer : HTerrainSystem, ITerrainChangedListener
{
    private HTerrainData? _registeredData;

    public HTerrainData? SourceData;

    public override void RequireLoaded()
    {
        if (!RequireAllocate())
            return;

        ResetHeightmap();
        NotifyTerrainChanged();
    }

    /// <summary>Makes sure that there are cells, in the size of the source.</summary>
    /// <returns>True when the cells are new.</returns>
    public bool RequireAllocate()
    {
        if (SourceData is null)
            return false;

        SourceData.RequireLoaded();
        if (IsLoaded && Size == SourceData.Size && Scale == SourceData.Scale)
            return false;

        Initialise(SourceData.Size, SourceData.Scale);
        return true;
    }

    /// <summary>Copies a rectangle of cells from the source again.</summary>
    public override void ResetHeightmap(RectInt range)
    {
        SourceData?.RequireLoaded();
        if (SourceData is { IsLoaded: true })
            CopyHeightmapFrom(SourceData, range);
        else
            base.ResetHeightmap(range);
    }

    public void NotifyChange()
    {
        if (SourceData is null || !IsLoaded)
            return;

        RequireAllocate();
        ResetHeightmap();
        NotifyTerrainChanged();
    }

    /// <summary>Chooses the terrain whose changes are followed; null for none.</summary>
    public void SetRegisteredSource(HTerrainData? source)
    {
        if (source == _registeredData)
            return;

        _registeredData?.RegisterChangeListener(this, false);
        _registeredData = source;
        _registeredData?.RegisterChangeListener(this, true);
    }

    public override void Dispose()
    {
        base.Dispose();
        SourceData?.Dispose();
    }

    protected override void OnLoad() => SetRegisteredSource(SourceData);

    protected override void OnUnload() => SetRegisteredSource(null);
}
