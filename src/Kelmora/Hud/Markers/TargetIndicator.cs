using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Leads the player to something.</summary>
[StandIn]
public class TargetIndicator
{
    private UIEntityIconItem? icon;

    public IndicatorConfiguration? Configuration;
    public GenericTarget Target;

    public bool IsNotifying { get; private set; }

    /// <param name="notifying">Also with what calls for attention.</param>
    public void RegisterSelf(bool enable, bool notifying)
    {
        IsNotifying = notifying;
        if (UIPlay.Instance?.EntityIcons?.GetObjectNoLoad() is not { } layer)
            return;
        if (!enable)
            layer.RemoveEntitySprite(ref icon);
        else if (Configuration is { } look && (icon = layer.RequireEntitySprite(Target, layer.GetPrefab(look.IconTemplate), look.Icon)) is { } made)
            made.Offset = look.IconOffset;
    }
}

public static class TargetIndicatorExt
{
    public static TargetIndicator? Create(this IndicatorConfiguration? configuration, GenericTarget target) =>
        configuration is null ? null : new TargetIndicator { Configuration = configuration, Target = target };
}
