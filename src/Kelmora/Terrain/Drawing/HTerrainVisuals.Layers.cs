using Kelmora.Engine.Graphics;

namespace Kelmora.Terrain;

/// <summary>The surfaces of the ground, and all that shaders know of the terrain.</summary>
public partial class HTerrainVisuals
{
    private const float NarrowestFringe = 0.01f;

    /// <summary>Shaders with no more detail than this go without the normals of the ground.</summary>
    private const int PlainLevel = 400;

    /// <summary>The <see cref="LayersTextureHash"/> once the pictures have been set up.</summary>
    private const int TexturesReady = 3;

    private static readonly PropertyId TerrainSizeId = "_TerrainSize";
    private static readonly PropertyId TerrainInvSizeId = "_TerrainInvSize";
    private static readonly PropertyId TerrainScaleId = "_TerrainScale";
    private static readonly PropertyId HeightTexId = "_HeightTex";
    private static readonly PropertyId ControlTexId = "_ControlTex";
    private static readonly PropertyId LayerBColorId = "_LayerBColor";
    private static readonly PropertyId LayerNormalId = "_LayerNormal";
    private static readonly PropertyId LayerDataId = "_LayerData";
    private static readonly PropertyId LayerData2Id = "_LayerData2";

    private readonly List<HTerrainLayer?> _layers = [];
    private readonly Vector4[] _dataCache = new Vector4[MaxLayerCount];
    private Texture? _texArrayBColor;
    private Texture? _texArrayNormal;

    // The normals of level ground, used until the real ones are made.
    private Texture? _levelNormal;

    /// <summary>The surfaces by the number that the control map has for them; there may be gaps.</summary>
    public IReadOnlyList<HTerrainLayer?> Layers => _layers;

    /// <summary>0 until the pictures of the layers have been set up.</summary>
    public int LayersTextureHash { get; private set; }

    /// <summary>Changes when a layer would look different.</summary>
    public int LayersHash { get; private set; }

    /// <summary>Grows whenever the shaders get new values.</summary>
    public int PropertiesHash { get; private set; }

    public Vector4 TerrainSizeParameters => new(Size.X, Size.Y, HeightRange, HeightMin);
    public Vector4 TerrainInvSizeParameters => new(1f / Size.X, 1f / Size.Y, 0, 0);
    public Vector4 TerrainScaleParameters => new(Scale, Scale * TriAspect, 1 / Scale, 1 / (Scale * TriAspect));

    /// <summary>Loads the pictures of the layers, without waiting for them.</summary>
    /// <returns>Whether the pictures are there.</returns>
    public bool RequireTexturesLoaded()
    {
        if (BakedLayers is null)
            return true;

        var isComplete = true;
        var hasArrived = false;
        if (_texArrayBColor is null)
        {
            _texArrayBColor = BakedLayers.RequireAlbedoHeightArray(true);
            hasArrived |= _texArrayBColor is not null;
        }

        if (_texArrayNormal is null && ShaderGlobals.MaxLevel > PlainLevel)
        {
            _texArrayNormal = BakedLayers.RequireNormalsArray(true);
            hasArrived |= _texArrayNormal is not null;
            isComplete = _texArrayNormal is not null;
        }

        if (hasArrived || PropertiesHash == 0)
            PublishProperties();

        return isComplete && _texArrayBColor is not null;
    }

    /// <summary>Gives the values of this terrain to all shaders.</summary>
    public void SetGlobalParameters()
    {
        ShaderGlobals.SetVector(TerrainSizeId, TerrainSizeParameters);
        ShaderGlobals.SetVector(TerrainInvSizeId, TerrainInvSizeParameters);
        ShaderGlobals.SetVector(TerrainScaleId, TerrainScaleParameters);
        if (_heightMap is not null)
            ShaderGlobals.SetTexture(HeightTexId, _heightMap);
        if (_controlMap is not null)
            ShaderGlobals.SetTexture(ControlTexId, _controlMap);

        ShaderGlobals.SetTexture(LayerBColorId, _texArrayBColor);
        ShaderGlobals.SetTexture(LayerNormalId, _texArrayNormal ?? (_levelNormal ??= MakeLevelNormal()));

        var count = Math.Min(_layers.Count, MaxLayerCount);
        for (var i = 0; i < count; i++)
        {
            if (_layers[i] is { } layer)
            {
                var fringe = layer.Fringe > NarrowestFringe ? layer.Fringe : NarrowestFringe;
                _dataCache[i] = new Vector4(layer.Scale, fringe, layer.UniformMetal, layer.UniformSmoothness);
            }
        }

        ShaderGlobals.SetVectorArray(LayerDataId, _dataCache);
        for (var i = 0; i < count; i++)
        {
            if (_layers[i] is { } layer)
                _dataCache[i].X = layer.UvYScroll;
        }

        ShaderGlobals.SetVectorArray(LayerData2Id, _dataCache);
    }

    private static Texture MakeLevelNormal()
    {
        var normal = new TextureArray(1, 1, 1, mipmaps: false, name: "Level ground");
        normal.Edit<Color32>().Fill(new Color(0.5f, 0.5f, 1));
        return normal;
    }

    private void PublishProperties()
    {
        PropertiesHash++;
        if (UseGlobalProperties)
            SetGlobalParameters();
    }

    /// <summary>Gives shaders the new values if anything has changed with the terrain.</summary>
    private void UpdateProperties(bool hasChanged)
    {
        if (_propertyBlock is null)
        {
            _propertyBlock = new PropertySet();
            hasChanged = true;
        }

        var layersHash = 0;
        foreach (var layer in _layers)
            layersHash += layer?.GetHashCode() ?? 0;

        hasChanged |= layersHash != LayersHash;
        LayersHash = layersHash;

        if (LayersTextureHash != TexturesReady)
        {
            if (BakedLayers is null)
                Log.Error("Missing TERRAIN_DYNAMICLAYERS define", this);

            LayersTextureHash = TexturesReady;
            hasChanged = true;
        }

        if (hasChanged)
            PublishProperties();
    }

    /// <summary>Finds the surface of every kind of ground in use.</summary>
    private void GenerateLayerDataMap(NativeHashSet<byte> typeIds, NativeHashMap<ushort, HTerrainMaps.LayerData> mapping)
    {
        // Baked layers keep the numbers of their kinds of ground, with gaps between them.
        if (BakedLayers is null)
            _layers.RemoveAll(layer => !layer.IsAlive());
        else
            _layers.Clear();

        foreach (var typeId in typeIds)
        {
            var type = Terrain!.TypeData.GetTypeById(typeId);
            if (!type.IsValid)
            {
                Log.Error($"Failed to find {type.Name} in textures", this);
                mapping[typeId] = default;
                continue;
            }

            var layerId = BakedLayers is null ? RequireLayerId(type.Name) : RequireBakedLayer(BakedLayers, typeId);
            var layer = layerId >= 0 && layerId < _layers.Count ? _layers[layerId] : null;
            if (layerId >= MaxLayerCount)
                // The number of such a layer would not fit, and would stand for another one.
                mapping[typeId] = default;
            else
                mapping[typeId] = layer is null
                    ? new HTerrainMaps.LayerData { Id = (ushort)layerId }
                    : new HTerrainMaps.LayerData(
                        (ushort)layerId, (byte)(int)(layer.Rotation * (256 / 360f)), (byte)(layer.Fringe * 255), 0, layer.Alignment);
        }

        if (_layers.Count > MaxLayerCount)
            Log.Error($"Terrain has {_layers.Count} layers, supported maximum count is 32.", this);
    }

    private int RequireLayerId(string name)
    {
        if (HTerrainLayer.RequireLayer(name) is not { } layer)
        {
            Log.Error($"Failed to find layer '{name}'", this);
            return -1;
        }

        var index = _layers.IndexOf(layer);
        if (index >= 0)
            return index;

        _layers.Add(layer);
        return _layers.Count - 1;
    }

    private int RequireBakedLayer(HTerrainBakedLayers baked, int typeId)
    {
        if (typeId < baked.TerrainLayers.Length)
        {
            while (_layers.Count <= typeId)
                _layers.Add(null);

            _layers[typeId] = baked.TerrainLayers[typeId];
        }

        return typeId;
    }
}
