namespace Kelmora.Engine.Graphics;

/// <summary>
/// The look of a surface: a shader and the values it is used with. Several objects can share a material; a copy can be
/// changed without affecting the original.
/// </summary>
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

    /// <summary>Uses the shader in the file "shader.glsl".</summary>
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

    /// <summary>The material's place in the order of drawing; null for the one that its shader gives.</summary>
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
