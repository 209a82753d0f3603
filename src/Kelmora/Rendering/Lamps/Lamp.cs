using Kelmora.Engine.Particles;

namespace Kelmora.Rendering;

/// <summary>A small warm light, as they burn in the bases that are held. <see cref="LampLight"/> shows those near the view.</summary>
public sealed class Lamp : Component
{
    // So many flames shine as far as more do.
    private const float FullFire = 20;

    private static readonly RunValue<List<Lamp>> AllLit = new(static () => []);

    internal static List<Lamp> Lit => AllLit.Value;

    /// <summary>How far its light falls.</summary>
    public float Reach = 10;

    /// <summary>What burns there, if anything does: its light comes and goes with its flames.</summary>
    public ParticleSystem? Fire;

    /// <summary>How far it falls now.</summary>
    internal float ReachNow => Fire is null ? Reach : Reach * MathF.Min(Fire.Count / FullFire, 1);

    protected override void OnEnable() => Lit.Add(this);
    protected override void OnDisable() => Lit.Remove(this);
}
