using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>All the marks that a mission puts on one target.</summary>
[StandIn]
public class TargetIndicator
{
    public required IndicatorConfiguration Configuration { get; init; }
    public GenericTarget Target { get; init; }

    /// <summary>Asks for attention.</summary>
    public bool IsNotifying { get; private set; }

    public virtual void RegisterSelf(bool enable, bool notifying) => IsNotifying = notifying;
}

public static class TargetIndicatorExt
{
    public static TargetIndicator? Create(IndicatorConfiguration? configuration, GenericTarget target) =>
        configuration is null ? null : new TargetIndicator { Configuration = configuration, Target = target };
}
