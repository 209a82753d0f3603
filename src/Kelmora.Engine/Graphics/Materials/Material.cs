namespace Kelmora.Engine.Graphics;

/// <summary>A shader with its values: what a surface looks like. Shared by identity; a copy has a life of its own.</summary>
public sealed class Material : GraphicsResource
{
    private static readonly PropertyId MainTextureId = "_MainTex";
    private static readonly PropertyId ColorId = "_Color";

    private readonly HashSet<PropertyId> _keywords = [];
    private int _variant = -1;
    private (Shader? Shader, int Globals, int Level) _variantOf;

    public Material(Shader shader, string name = "")
    {
        Shader = shader;
        Name = name;
    }

    /// <summary>From the shader file "shader.glsl".</summary>
    public Material(string shader) : this(Shader.Get(shader), shader) { }

    public Material(Material source)
    {
        Shader = source.Shader;
        Name = source.Name;
        Queue = source.Queue;
        Properties.CopyFrom(source.Properties);
        _keywords.UnionWith(source._keywords);
    }

    public Shader Shader { get; set; }

    public PropertySet Properties { get; } = new();

    /// <summary>Where in the order of drawing it comes, when not where its shader says.</summary>
    public int? Queue { get; set; }

    public int DrawQueue => Queue ?? Shader.State.Queue;

    public Texture? MainTexture
    {
        get => Properties.GetTexture(MainTextureId);
        set => Properties.SetTexture(MainTextureId, value);
    }

    /// <summary>The tint; white until it is set.</summary>
    public Color Color
    {
        get => Properties.Has(ColorId) ? Properties.GetColor(ColorId) : Color.White;
        set => Properties.SetColor(ColorId, value);
    }

    public void SetFloat(PropertyId id, float value) => Properties.SetFloat(id, value);
    public void SetVector(PropertyId id, Vector4 value) => Properties.SetVector(id, value);
    public void SetColor(PropertyId id, Color value) => Properties.SetColor(id, value);
    public void SetMatrix(PropertyId id, in Matrix value) => Properties.SetMatrix(id, value);
    public void SetVectorArray(PropertyId id, ReadOnlySpan<Vector4> values) => Properties.SetVectorArray(id, values);
    public void SetTexture(PropertyId id, Texture? value) => Properties.SetTexture(id, value);
    public void SetBuffer(PropertyId id, GraphicsBuffer? value) => Properties.SetBuffer(id, value);

    public bool HasKeyword(PropertyId keyword) => _keywords.Contains(keyword);

    public void SetKeyword(PropertyId keyword, bool on)
    {
        if (on ? _keywords.Add(keyword) : _keywords.Remove(keyword))
            _variant = -1;
    }

    internal int Variant
    {
        get
        {
            var now = (Shader, ShaderGlobals.KeywordVersion, Shader.MaxLevel);
            if (_variant < 0 || _variantOf != now)
            {
                _variant = Shader.VariantFor(this);
                _variantOf = now;
            }
            return _variant;
        }
    }
}
