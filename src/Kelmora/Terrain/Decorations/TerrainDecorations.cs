using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Terrain;

/// <summary>
/// Covers the ground in view with grass, pebbles and shrubs, as the surfaces ask for. The graphics card places and counts them;
/// this component only tells it when to do so again. Without compute shaders the land is barer.
/// </summary>
[FrameOrder(FrameOrders.Decorations)]
public sealed partial class TerrainDecorations : Component
{
    private const string Kernel = "CSMain";
    private const float R3O2 = 0.8660254f;
    private const float Farthest = 200;
    private const float LeastMove2 = 0.5f;
    private const int CellsPerGroup = 8;

    private static readonly PropertyId LosCull = "ENABLE_LOSCULL";

    public HTerrainVisuals? Terrain;

    /// <summary>The shader that places the decorations.</summary>
    public ComputeShader? GenerateInstancePositions;

    /// <summary>True to give shaders the light from all around as spherical harmonics.</summary>
    public bool WriteAmbientValues;

    /// <summary>True to place nothing on land that was never seen.</summary>
    public bool EnableLOSCull = true;

    /// <summary>How much of the decorations is drawn; 0 hides all of them.</summary>
    public float LODScalar = 1;

    public bool EnableFoliageShadows = true;

    private readonly PropertySet _materialProperties = new();
    private Texture? _losTexture;
    private int _losVersion;
    private Vector3 _focalPoint;
    private Vector3 _eye;
    private Rect _range;

    // What the graphics card was last told; with 0 it is told anew.
    private int _layersHash, _terrainPropertiesHash, _parametersHash, _computeHash, _terrainVersion;

    /// <summary>How often the decorations were placed.</summary>
    public int PlacementCount { get; private set; }

    public void SetLOSTexture(Texture? texture) => _losTexture = texture;

    /// <summary>Sets how much of the decorations is drawn; 0 for nothing.</summary>
    public void SetLodScalar(float value) => LODScalar = value;

    public void MarkDataDirty() => _terrainVersion = _terrainPropertiesHash = _parametersHash = _layersHash = 0;

    protected override void OnEnable()
    {
        _typeDataBuffer ??= new(TypeBufferLength, RecordSize, name: "Types");
        MarkDataDirty();
    }

    protected override void OnDisable()
    {
        foreach (var pass in _passes)
            pass.Dispose();
        _passes.Clear();
        _passCount = 0;
        _typeDataBuffer?.Destroy();
        _typeDataBuffer = null;
        foreach (var (_, cache) in _decorCache)
            cache.Dispose();
        _decorCache.Clear();
        _decorRemap.Clear();
    }

    protected override void OnAfterFrame()
    {
        UpdateReadbacks();
        if (LODScalar <= 0 || GraphicsQuality.Level < 1 || GenerateInstancePositions is not { } shader
            || Terrain is not { Terrain: { } land } visuals || land.Size is not { X: > 0, Y: > 0 } || Camera.Main is not { } camera)
            return;
        if (!PrepareShader(shader))
            return;

        var hasChanged = _terrainVersion != land.Version;
        _terrainVersion = land.Version;
        if ((visuals.LayersTextureHash ^ GraphicsQuality.Level * 51) is var layers && layers != _layersHash)
        {
            _layersHash = layers;
            RebuildTables(visuals.Layers);
            shader.Properties.SetBuffer("Types", _typeDataBuffer);
            hasChanged = true;
        }
        if (_terrainPropertiesHash != visuals.PropertiesHash)
        {
            if (visuals.HeightMap is null || visuals.ControlMap is null)
                return;
            _terrainPropertiesHash = visuals.PropertiesHash;
            shader.Properties.SetVector("TerrainSize", visuals.TerrainSizeParameters);
            shader.Properties.SetVector("TerrainScale", visuals.TerrainScaleParameters);
            shader.Properties.SetTexture("HeightTexture", visuals.HeightMap);
            shader.Properties.SetTexture("ControlTexture", visuals.ControlMap);
        }
        _losTexture ??= Texture.White;
        shader.Properties.SetTexture("LosTexture", _losTexture);
        if (WriteAmbientValues)
            AmbientHarmonics.Write(Atmosphere.Current);

        if (NeedsPlacing(visuals, camera))
            Place(shader, visuals, camera);
        else if (hasChanged)
            Dispatch(shader, visuals);
        for (var i = 0; i < _passCount; i++)
            DrawPass(_passes[i], visuals.Bounds);
    }

    /// <returns>Whether the graphics card supports compute shaders.</returns>
    private bool PrepareShader(ComputeShader shader)
    {
        var key = EnableLOSCull ? 2 : 1;
        if (key == _computeHash)
            return true;
        if (!GraphicsDevice.Current.SupportsCompute)
        {
            Enabled = false;
            return false;
        }
        _computeHash = key;
        shader.SetKeyword(LosCull, EnableLOSCull);
        MarkDataDirty();
        return true;
    }

    /// <summary>Whether the view has moved on, or the fog has changed.</summary>
    private bool NeedsPlacing(HTerrainVisuals visuals, Camera camera)
    {
        var middle = new Vector2((int)camera.PixelRect.Width / 2, (int)camera.PixelRect.Height / 2);
        var focus = camera.ScreenRay(middle + camera.PixelRect.Min).ProjectTo(Vector3.UnitY, 0);
        if (Vector3.DistanceSquared(focus, _focalPoint) > LeastMove2)
            _focalPoint = focus;
        // After zooming, the view has the same middle but shows more of the land.
        if (Vector3.DistanceSquared(camera.Transform.Position, _eye) > LeastMove2)
            _eye = camera.Transform.Position;
        var key = HashCode.Combine(visuals.TerrainSizeParameters, _focalPoint, _eye);
        var fog = EnableLOSCull ? HashCode.Combine(_losTexture, _losTexture!.Version) : 0;
        if (key == _parametersHash && fog == _losVersion || InputState.IsHeld(Key.Y))
            return false;
        _parametersHash = key;
        _losVersion = fog;
        return true;
    }

    private void Place(ComputeShader shader, HTerrainVisuals visuals, Camera camera)
    {
        _range = GetRange(visuals, camera);
        shader.Properties.SetMatrix("ViewProjection", camera.ViewProjection);
        shader.Properties.SetVector("Eye", new(camera.Transform.Position, 1));
        shader.Properties.SetVector("Range", new(_range.XMin, _range.YMin, _range.XMax, _range.YMax));
        Dispatch(shader, visuals);
    }

    /// <summary>The area of land around everything in view.</summary>
    private static Rect GetRange(HTerrainVisuals visuals, Camera camera)
    {
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var distance in (ReadOnlySpan<float>)[camera.Near, MathF.Min(camera.Far, Farthest)])
            for (var corner = 0; corner < 4; corner++)
            {
                var at = camera.ViewportToWorld(new(corner & 1, corner >> 1, distance));
                var place = new Vector2(at.X, at.Z / R3O2);
                (min, max) = (Vector2.Min(min, place), Vector2.Max(max, place));
            }
        return Rect.FromMinMax(Vector2.Max(min, default), Vector2.Min(max, (Vector2)visuals.Size * visuals.Scale));
    }

    private void Dispatch(ComputeShader shader, HTerrainVisuals visuals)
    {
        visuals.CompleteProcessing();
        PlacementCount++;
        var columns = (int)MathF.Ceiling(_range.Width / visuals.Scale / CellsPerGroup);
        var rows = (int)MathF.Ceiling(_range.Height / visuals.Scale / CellsPerGroup);
        for (var i = 0; i < _passCount; i++)
        {
            var pass = _passes[i];
            foreach (var buffer in pass.Buffers)
            {
                buffer.Buffer.SetCount(0);
                shader.Properties.SetBuffer(buffer.Name, buffer.Buffer);
            }
            shader.Properties.SetBuffer("Layers", pass.LayerDataBuffer);
            shader.Dispatch(Kernel, columns, rows);
            for (var slot = 0; slot < pass.Decorations.Length; slot++)
                if (pass.Decorations[slot] is { } kind)
                    pass.Buffers[slot].CopyCount(RequireCache(kind).ArgsBuffer);
        }
    }
}
