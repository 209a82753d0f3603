using Kelmora.Foundation;
using Kelmora.Mathematics;
using AffectedRange = Kelmora.Terrain.HTE_ComponentBase.AffectedRange;
using ApplicationContext = Kelmora.Terrain.HTE_ComponentBase.ApplicationContext;

namespace Kelmora.Terrain;

public partial class HTEApplier
{
    /// <summary>An empty area, to be extended by rectangles. If it is still empty in the end, the whole terrain is made anew.</summary>
    private static readonly Rect Nothing = Rect.FromMinMax(1000, 1000, -1000, -1000);

    /// <summary>On each side, at most this many cells beyond the dirty ones are made anew.</summary>
    private const int RebuiltMargin = 3;

    /// <summary>Applies all edits, and returns when the land is done.</summary>
    public void ApplyEffectors()
    {
        if (!this.IsAlive() || !Terrain.IsAlive())
            return;

        Terrain.NotifyTerrainChanging();
        Terrain.RequireLoaded();
        if (!Terrain.IsLoaded)
            return;

        var jobs = new JobHandle[_components.Count];
        try
        {
            ResetTypes(Terrain);
            var ranges = new AffectedRange[_components.Count];
            var area = PrepareEdits(Terrain, ranges);
            var context = ResetCells(Terrain, area);
            if (ReplaceTypeNames(Terrain.TypeData))
                context = ResetCells(Terrain, area = new RectInt(0, 0, Terrain.Width, Terrain.Height));

            var overlap = ToWorld(Terrain, area);
            var done = AllowConcurrentEvaluation
                ? ScheduleConcurrently(Terrain.HeightMap, ranges, overlap, jobs, ref context)
                : ScheduleInOrder(Terrain.HeightMap, ranges, overlap, jobs, ref context);
            new ConfigApplier(Configuration, Terrain.HeightMap).ScheduleBatchBetter(Terrain.Height, 1, done).Complete();
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
            Finish(jobs);
        }

        Terrain.NotifyTerrainChanged();
    }

    /// <summary>Lets every edit declare what it touches, and finds the cells that have to be made anew.</summary>
    private RectInt PrepareEdits(HTerrainSystem terrain, AffectedRange[] ranges)
    {
        if (!AllowPartialEvaluation)
            _dirtyComponents.Clear();

        var scale = terrain.Scale.ToFloat();
        var dirty = Nothing;
        foreach (var id in _dirtyComponents)
        {
            if (_componentRanges.TryGetValue(id, out var left))
                dirty = dirty.ExpandToInclude(left);
        }

        _componentRanges.Clear();
        SortComponents();
        for (var i = 0; i < _components.Count; i++)
        {
            var component = _components[i];
            component.ClearDirty();
            ranges[i] = component.Prepare(terrain.HeightMap).Expand(component.Reach * scale);
            _componentRanges[component.InstanceId] = ranges[i].Range;
            if (_dirtyComponents.Contains(component.InstanceId))
                dirty = dirty.ExpandToInclude(ranges[i].Range);
        }

        _dirtyComponents.Clear();
        if (dirty.Width <= 0)
            return new RectInt(0, 0, terrain.Width, terrain.Height);

        return ToCells(terrain, IncludeWhole(dirty, ranges, scale));
    }

    /// <summary>
    /// Extends the area by every edit that it would cut in two, if that edit looks beyond single cells: applied in part, it would
    /// leave other traces than before.
    /// </summary>
    private Rect IncludeWhole(Rect area, AffectedRange[] ranges, float scale)
    {
        var isIncluded = new bool[ranges.Length];
        for (var isGrowing = true; isGrowing;)
        {
            isGrowing = false;
            for (var i = 0; i < ranges.Length; i++)
            {
                // The margin of the rebuilt cells counts as well.
                if (isIncluded[i] || _components[i].Reach == 0 || ranges[i].StateMask == 0
                    || !AffectedRange.Overlap(area.Expand(RebuiltMargin * scale), ranges[i].Range))
                    continue;

                area = area.ExpandToInclude(ranges[i].Range);
                isIncluded[i] = isGrowing = true;
            }
        }

        return area;
    }

    /// <summary>Resets cells to the ground that the terrain has by itself, and gives every kind that will be painted its number.</summary>
    private ApplicationContext ResetCells(HTerrainSystem terrain, RectInt area)
    {
        terrain.ResetHeightmap(area);
        var context = new ApplicationContext { Typedata = terrain.TypeData, Range = area };
        foreach (var component in _components)
            component.ClaimTypes(context);

        return context;
    }

    /// <returns>Whether a number stands for another kind now. Then every cell has to be made anew.</returns>
    private bool ReplaceTypeNames(HTerrainSystem.TerrainTypeData types)
    {
        var names = new FixedText32[types.TerrainTypes.Length];
        var isChanged = false;
        for (var i = 0; i < names.Length; i++)
        {
            names[i] = types.TerrainTypes[i].Name32;
            isChanged |= i < _typeNames.Length && _typeNames[i].Length > 0 && names[i].Length > 0 && names[i] != _typeNames[i];
        }

        _typeNames = names;
        return isChanged;
    }

    private static RectInt ToCells(HTerrainSystem terrain, Rect area)
    {
        // Edits without a range reach farther than cells can be counted, so the area is limited first.
        var land = ToWorld(terrain, new RectInt(0, 0, terrain.Width, terrain.Height)).Expand(RebuiltMargin * terrain.Scale.ToFloat());
        var first = terrain.WorldToCell(land.Clamp(area.Min).Y(0));
        var last = terrain.WorldToCell(land.Clamp(area.Max).Y(0));
        return terrain.HeightMap.Grid.ClampRange(
            RectInt.FromMinMax(first.PackedX - 1, first.PackedY - 1, last.PackedX + 2, last.PackedY + 2));
    }

    private static Rect ToWorld(HTerrainSystem terrain, RectInt cells)
    {
        float column = terrain.Scale.ToFloat(), row = column * HTerrainSystem.TriAspect;
        return new Rect(column * cells.X, row * cells.Y, column * cells.Width, row * cells.Height);
    }

    /// <summary>Resets the table to the kinds of ground that the terrain is drawn with, in their order.</summary>
    private static void ResetTypes(HTerrainSystem terrain)
    {
        terrain.ResetTypes();
        if (terrain is not HTerrainData { BakedLayers.TerrainLayers: { } layers })
            return;

        for (var i = 0; i < layers.Length && i < terrain.TypeData.TerrainTypes.Length; i++)
        {
            if (layers[i] is { } layer)
                terrain.TypeData.TerrainTypes[i] = new TerrainType(i, TerrainType.Flags.Ground, layer.Name);
        }
    }

    /// <summary>Sorts the edits in the order of the tree. Those that are no longer in it come first.</summary>
    private void SortComponents()
    {
        var tree = new List<HTE_ComponentBase>();
        GetBelow(tree);
        var order = new Dictionary<int, int>(tree.Count * 2);
        for (var i = 0; i < tree.Count; i++)
            order.TryAdd(tree[i].InstanceId, i);

        // A stable sort: edits with the same place keep the order in which they came.
        var sorted = new (int Order, int Index, HTE_ComponentBase Component)[_components.Count];
        for (var i = 0; i < sorted.Length; i++)
            sorted[i] = (order.GetValueOrDefault(_components[i].InstanceId), i, _components[i]);

        Array.Sort(sorted, (a, b) => a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Index.CompareTo(b.Index));
        for (var i = 0; i < sorted.Length; i++)
            _components[i] = sorted[i].Component;
    }

    private void Finish(JobHandle[] jobs)
    {
        foreach (var job in jobs)
        {
            try
            {
                job.Complete();
            }
            catch (Exception exception)
            {
                Log.Exception(exception, this);
            }
        }
    }

    /// <summary>Keeps all heights within the limits.</summary>
    private readonly struct ConfigApplier(ConfigurationData limits, HTerrainSystem.HeightData heights) : IJobBatch
    {
        private readonly short _lowest = ToRaw(limits.MinHeight);
        private readonly short _highest = ToRaw(limits.MaxHeight);

        public void Execute(int start, int count)
        {
            foreach (ref var cell in heights.HeightCells.AsSpan(start * heights.Width, count * heights.Width))
                cell.Height = Math.Max(_lowest, Math.Min(_highest, cell.Height));
        }

        private static short ToRaw(float height) => (short)Math.Clamp(
            MathF.Round(height * HTerrainSystem.HeightData.HeightScale, MidpointRounding.AwayFromZero), short.MinValue, short.MaxValue);
    }
}
