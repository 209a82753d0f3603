using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>Adds up all shakes that are going on.</summary>
public sealed partial class CameraShake : Component, IReferencedByIdCollection<CameraShake.ShakeInstance, CameraShake.ShakeReference>
{
    private const int SignCombinations = 8;

    private static readonly Vector3 Frequencies = new(40, 35, 50);
    private static short _gId;

    public readonly List<ShakeInstance> Shakes = [];

    IList<ShakeInstance> IReferencedByIdCollection<ShakeInstance, ShakeReference>.GetItems() => Shakes;

    public ShakeReference CreateShake() => CreateShake(ShakeConfiguration.Default, 0);

    public ShakeReference CreateShake(ShakeConfiguration config, float delay)
    {
        if (config.IntensityCurve == IntensityCurves.None)
            config.IntensityCurve = ShakeConfiguration.Default.IntensityCurve;
        if (config.SwingCurve == IntensityCurves.None)
            config.SwingCurve = ShakeConfiguration.Default.SwingCurve;
        var shake = new ShakeInstance
        {
            Id = unchecked(_gId++),
            StartTime = Clock.Time + delay,
            Rnd = Chance.Range(0, SignCombinations * 2),
            Config = config,
        };
        Shakes.Add(shake);
        return new ShakeReference { P = this, IdData = ReferencedByIdExt.EncodeId(shake.Id, (short)(Shakes.Count - 1)) };
    }

    public void Shake(float intensity, float duration) => Shake(intensity, duration, ShakeConfiguration.Default.Swing);

    public void Shake(float intensity, float duration, Vector3 swing) =>
        CreateShake(ShakeConfiguration.Default with { Duration = duration, Intensity = intensity, Swing = swing }, 0);

    public void RemoveShake(ref ShakeReference shake)
    {
        var index = this.RequireIndex(ref shake);
        if (index >= 0)
            Shakes.RemoveAt(index);
        shake = ShakeReference.None;
    }

    /// <summary>
    /// The offset at a time. Removes the shakes that have ended by then, so earlier times have to be requested first.
    /// </summary>
    public Vector3 GetShake(float time)
    {
        Vector3 sum = default;
        for (var i = 0; i < Shakes.Count; i++)
        {
            var shake = Shakes[i];
            if (time > shake.EndTime)
            {
                Shakes.RemoveAt(i--);
                continue;
            }
            var since = time - shake.StartTime;
            if (since <= 0)
                continue;
            var progress = Scalar.Clamp01(since / shake.Duration);
            var wave = new Vector3(MathF.Sin(Frequencies.X * since), MathF.Sin(Frequencies.Y * since), MathF.Sin(Frequencies.Z * since));
            sum += shake.Swing * Evaluate(shake.SwingCurve, progress) + wave * shake.Signs * (shake.Intensity * Evaluate(shake.IntensityCurve, progress));
        }
        return sum;
    }

    public static float Evaluate(IntensityCurves curve, float u) => curve switch
    {
        IntensityCurves.Full => 1,
        IntensityCurves.SurgeSmooth => Easing.PowerInOut(1, 0, 2, u),
        IntensityCurves.SurgeGravity => Easing.PowerIn(1, 0, 2, u),
        IntensityCurves.Parabola => 4 * u * (1 - u),
        IntensityCurves.ParabolaEaseOut => u * (1 - u) * (1 - u) / 0.15f,
        IntensityCurves.BellPower2 => 16 * u * u * (1 - u) * (1 - u),
        IntensityCurves.BellPower3 => 64 * u * u * u * (1 - u) * (1 - u) * (1 - u),
        _ => throw new NotImplementedException(),
    };
}
