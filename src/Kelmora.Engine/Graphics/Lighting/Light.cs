namespace Kelmora.Engine.Graphics;

/// <summary>
/// The light of the sun or moon, which shines along its object's forward axis. An <see cref="Atmosphere"/> uses one at
/// a time.
/// </summary>
public sealed class Light : Component
{
    private static readonly List<Light> Live = [];

    public Color Color = Color.Hex(0xD8BE92);

    /// <summary>How dark the shadows are, from 0 to 1; 0 while <see cref="HasShadows"/> is false.</summary>
    [Authored]
    public float ShadowStrength { get => HasShadows ? field : 0; set; } = 0.88f;

    /// <summary>False to switch the shadows off without changing their strength.</summary>
    public bool HasShadows = true;

    /// <summary>The light that shines on the world now, sun or moon, or null.</summary>
    public static Light? Sun => Atmosphere.Current.FindSun();

    internal static Light? Latest => Live.Count > 0 ? Live[^1] : null;

    protected override void OnEnable() => Live.Add(this);
    protected override void OnDisable() => Live.Remove(this);
}
