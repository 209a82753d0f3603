using Kelmora.Units;

namespace Kelmora.Hud;

public static class TargetIndicatorExt
{
    /// <summary>Creates the marks for a target, hidden at first; null without a configuration.</summary>
    public static TargetIndicator? Create(IndicatorConfiguration? configuration, GenericTarget target) =>
        configuration is null ? null : new TargetIndicator(configuration, target);
}
