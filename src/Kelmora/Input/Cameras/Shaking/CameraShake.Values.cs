using Kelmora.Foundation;

namespace Kelmora.Input;

public sealed partial class CameraShake
{
    /// <summary>How the strength of a shake changes over its duration.</summary>
    public enum IntensityCurves
    {
        None = 0,
        Full = 1,
        SurgeSmooth = 2,
        SurgeGravity = 3,
        Parabola = 4,
        ParabolaEaseOut = 5,
        BellPower2 = 6,
        BellPower3 = 7,
    }

    /// <summary>The settings of a shake, which consists of a quick trembling and a single swing.</summary>
    public record struct ShakeConfiguration(
        float Duration, float Intensity, Vector3 Swing, IntensityCurves IntensityCurve, IntensityCurves SwingCurve)
    {
        public static ShakeConfiguration Default => new(0.3f, 0.03f, default, IntensityCurves.SurgeGravity, IntensityCurves.ParabolaEaseOut);
        public static ShakeConfiguration None => default;

        public readonly bool IsValid => Duration > 0;
    }

    public struct ShakeInstance : IReferencableById
    {
        public short Id;
        public float StartTime;

        /// <summary>Random bits that reverse the trembling on some axes, so that simultaneous shakes differ.</summary>
        public int Rnd;

        public ShakeConfiguration Config;

        readonly short IReferencableById.Id => Id;

        public readonly float EndTime => StartTime + Duration;
        public readonly float Duration => Config.Duration;
        public readonly Vector3 Swing => Config.Swing;
        public readonly IntensityCurves SwingCurve => Config.SwingCurve;
        public readonly float Intensity => Config.Intensity;
        public readonly IntensityCurves IntensityCurve => Config.IntensityCurve;

        internal readonly Vector3 Signs => new((Rnd & 1) != 0 ? -1 : 1, (Rnd & 2) != 0 ? -1 : 1, (Rnd & 4) != 0 ? -1 : 1);
    }

    /// <summary>A reference to a shake. Disposing it ends the shake.</summary>
    public struct ShakeReference : IReferencedById, IDisposable
    {
        public static readonly ShakeReference None;

        public CameraShake? P;

        public int IdData { get; set; }

        public readonly bool IsValid => P is not null;

        public ShakeInstance Get() => P is { } owner ? owner.Require(ref this) : default;

        public void Set(ShakeInstance shake)
        {
            if (P is { } owner && owner.RequireIndex(ref this) is var index and >= 0)
                owner.Shakes[index] = shake;
        }

        public void Dispose()
        {
            if (P is { } owner)
                owner.RemoveShake(ref this);
        }
    }
}
