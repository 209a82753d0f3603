namespace Kelmora.Engine.Graphics;

/// <summary>A light far away, sun or moon, along its object's forward axis. An <see cref="Atmosphere"/> has one of them.</summary>
public sealed class Light : Component
{
    private static readonly List<Light> Live = [];

    public Color Color = Color.Hex(0xD8BE92);

    /// <summary>How dark its shadows are, 0 to 1.</summary>
    [Authored]
    public float ShadowStrength { get => HasShadows ? field : 0; set; } = 0.88f;

    /// <summary>Off, there are none, however dark they would be.</summary>
    public bool HasShadows = true;

    /// <summary>What shines on the world, sun or moon, or none.</summary>
    public static Light? Sun => Atmosphere.Current.FindSun();

    internal static Light? Latest => Live.Count > 0 ? Live[^1] : null;

    protected override void OnEnable() => Live.Add(this);
    protected override void OnDisable() => Live.Remove(this);
}
