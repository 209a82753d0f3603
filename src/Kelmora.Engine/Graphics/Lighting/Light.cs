namespace Kelmora.Engine.Graphics;

/// <summary>The one light far away, sun or moon. It shines along its object's forward axis.</summary>
public sealed class Light : Component
{
    private static readonly List<Light> Live = [];

    public Color Color = Color.Hex(0xD8BE92);

    /// <summary>How dark its shadows are, 0 to 1.</summary>
    public float ShadowStrength = 0.88f;

    /// <summary>The live light that came last, or none.</summary>
    public static Light? Sun => Live.Count > 0 ? Live[^1] : null;

    protected override void OnEnable() => Live.Add(this);
    protected override void OnDisable() => Live.Remove(this);
}
