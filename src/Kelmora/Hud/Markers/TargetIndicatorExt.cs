using Kelmora.Units;

namespace Kelmora.Hud;

public static class TargetIndicatorExt
{
    /// <summary>Hidden at first; none without a configuration.</summary>
    public static TargetIndicator? Create(IndicatorConfiguration? configuration, GenericTarget target) =>
        configuration is null ? null : new TargetIndicator(configuration, target);
}
