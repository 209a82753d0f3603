namespace Kelmora.Rendering;

/// <summary>A small warm light, as they burn in the bases that are held. <see cref="LampLight"/> shows those near the view.</summary>
public sealed class Lamp : Component
{
    private static readonly RunValue<List<Lamp>> AllLit = new(static () => []);

    internal static List<Lamp> Lit => AllLit.Value;

    /// <summary>How far its light falls.</summary>
    public float Reach = 10;

    protected override void OnEnable() => Lit.Add(this);
    protected override void OnDisable() => Lit.Remove(this);
}
