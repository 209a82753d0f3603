using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Terrain;

/// <summary>
/// The ground of the world: a grid of hex cells with heights, cliffs, kinds of ground and ways to walk. Listeners are told
/// before and after it changes.
/// </summary>
public abstract partial class HTerrainSystem : Asset
{
    /// <summary>The distance between two rows of cells, in cell units.</summary>
    public const float TriAspect = 0.8660254f;

    /// <summary>The distance from the centre of a triangle of cells to its corners, in cell units.</summary>
    public const float TriH = 0.57735026f;

    private const int MaxSize = 2048;

    private List<ITerrainChangedListener>? _changeListeners;
    private NavData _navMap;
    private JobHandle _findWays;

    /// <summary>Width and height in cells.</summary>
    public Int2 Size;

    /// <summary>The distance between neighbouring cells, in metres.</summary>
    public XReal Scale = XReal.One;

    public HeightData HeightMap;
    public TerrainTypeData TypeData;

    /// <summary>True when the terrain keeps track of where units can walk.</summary>
    public bool EnableNavMap = true;

    /// <summary>Raised before the cells are freed.</summary>
    public event Action? OnDisposed;

    /// <summary>Where units can walk. Right after loading, the first call waits until that is known.</summary>
    public NavData NavMap
    {
        get
        {
            _findWays.Complete();
            return _navMap;
        }
    }

    public int Width => Size.X;
    public int Height => Size.Y;

    /// <summary>The far corner of the terrain on the ground.</summary>
    public XVector2 WorldSize => new PointH(Width, Height).ToVector2() * Scale;

    public bool IsLoaded => HeightMap.IsCreated;

    /// <summary>Grows with every change.</summary>
    public int Version { get; set; }

    /// <summary>Makes sure that there are cells. The base class makes flat ones.</summary>
    public virtual void RequireLoaded()
    {
        if (IsLoaded)
            return;

        if (Width <= 0 || Height <= 0)
            Log.Error("Failed to load terrain system, no size specified", this);
        else
            Initialise(Size, Scale);
    }

    /// <summary>Makes a flat terrain, which replaces the present one.</summary>
    public void Initialise(Int2 size, XReal scale)
    {
        DisposeMap();
        Scale = scale;
        Size = new Int2(Math.Clamp(size.X, 0, MaxSize), Math.Clamp(size.Y, 0, MaxSize));
        if (!TypeData.IsCreated)
            AllocateFixed();

        AllocateMap();
        ResetHeightmap();
    }

    public void AllocateMap()
    {
        if (Width <= 0 || Height <= 0)
            return;

        HeightMap.Allocate(Size, Scale);
        if (EnableNavMap)
            _navMap.Allocate(Size, Scale);
    }

    public void DisposeMap()
    {
        OnDisposed?.Invoke();
        _findWays.Complete();
        _navMap.Dispose();
        HeightMap.Dispose();
    }

    public void AllocateFixed()
    {
        TypeData.Allocate(TerrainTypeData.Capacity);
        ResetTypes();
    }

    public void DisposeFixed() => TypeData.Dispose();

    public virtual void Dispose()
    {
        DisposeMap();
        DisposeFixed();
    }

    public override void Destroy()
    {
        if (!this.IsAlive())
            return;

        base.Destroy();
        Dispose();
    }

    /// <summary>Resets the table to the one kind of ground that every terrain has.</summary>
    public void ResetTypes()
    {
        for (var i = 0; i < TypeData.TerrainTypes.Length; i++)
            TypeData.TerrainTypes[i] = new TerrainType(i, 0, default);

        TypeData.TerrainTypes[0] = new TerrainType(0, TerrainType.Flags.Ground, "Base");
    }

    public void RegisterChangeListener(ITerrainChangedListener listener, bool enable) =>
        (_changeListeners ??= []).AddRemove(listener, enable);

    public void NotifyTerrainChanging() => Notify(listener => (listener as ITerrainChangingListener)?.NotifyChanging());

    public void NotifyTerrainChanged()
    {
        Version++;
        Notify(listener => listener.NotifyChange());
    }

    /// <summary>The height of the ground under or above a position.</summary>
    public float GetHeightAt(Vector3 position) => HeightMap.GetTerrainHeightAt(ToGround(position)).ToFloat();

    public PointH WorldToCell(Vector3 position) => HeightMap.WorldToCell(ToGround(position));

    /// <summary>The centre of a cell, at height 0.</summary>
    public XVector3 CellToWorld(PointH cell) => HeightMap.CellToWorld(cell);

    /// <inheritdoc cref="CellToWorld(PointH)"/>
    public XVector3 CellToWorld(int x, int y) => HeightMap.CellToWorld(x, y);

    private static XVector2 ToGround(Vector3 position) => new Vector2(position.X, position.Z).ToXVector2();

    // The first listener that throws ends the round: later ones may rely on what it should have done.
    private void Notify(Action<ITerrainChangedListener> tell)
    {
        if (_changeListeners is not { Count: > 0 })
            return;

        try
        {
            foreach (var listener in _changeListeners.ToArray())
                tell(listener);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
