namespace Kelmora.Engine.Graphics;

/// <summary>
/// Values and keywords that apply to every shader, including those compiled later. Materials and property sets override
/// the values. Each run of the game begins without any.
/// </summary>
public static class ShaderGlobals
{
    private static readonly HashSet<PropertyId> Keywords = [];

    public static PropertySet Values { get; } = new();

    /// <summary>The highest level of detail for all shaders.</summary>
    public static int MaxLevel
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            KeywordVersion++;
        }
    } = int.MaxValue;

    internal static int KeywordVersion { get; private set; }

    public static void SetFloat(PropertyId id, float value) => Values.SetFloat(id, value);
    public static void SetVector(PropertyId id, Vector4 value) => Values.SetVector(id, value);
    public static void SetColor(PropertyId id, Color value) => Values.SetColor(id, value);
    public static void SetMatrix(PropertyId id, in Matrix value) => Values.SetMatrix(id, value);
    public static void SetVectorArray(PropertyId id, ReadOnlySpan<Vector4> values) => Values.SetVectorArray(id, values);
    public static void SetTexture(PropertyId id, Texture? value) => Values.SetTexture(id, value);
    public static void SetBuffer(PropertyId id, GraphicsBuffer? value) => Values.SetBuffer(id, value);

    public static bool HasKeyword(PropertyId keyword) => Keywords.Contains(keyword);

    public static void SetKeyword(PropertyId keyword, bool on)
    {
        if (on ? Keywords.Add(keyword) : Keywords.Remove(keyword))
            KeywordVersion++;
    }

    public static void Reset()
    {
        Values.Clear();
        Keywords.Clear();
        ShaderLibrary.Reset();
        MaxLevel = int.MaxValue;
        KeywordVersion++;
    }
}
