using Kelmora.Engine.Particles;

namespace Kelmora.Rendering;

/// <summary>A small warm light, as in lit bases. <see cref="LampLight"/> shows the lamps near the view.</summary>
public sealed class Lamp : Component
{
    // The number of flames from which on a fire has its full reach.
    private const float FullFire = 20;

    private static readonly RunValue<List<Lamp>> AllLit = new(static () => []);

    internal static List<Lamp> Lit => AllLit.Value;

    /// <summary>How far the light reaches, in metres.</summary>
    public float Reach = 10;

    /// <summary>The fire that makes the light; null for a lamp. The light changes with the number of its flames.</summary>
    public ParticleSystem? Fire;

    /// <summary>How far the light reaches at present, in metres.</summary>
    internal float ReachNow => Fire is null ? Reach : Reach * MathF.Min(Fire.Count / FullFire, 1);

    protected override void OnEnable() => Lit.Add(this);
    protected override void OnDisable() => Lit.Remove(this);
}
