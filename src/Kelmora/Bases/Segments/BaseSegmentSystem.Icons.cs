using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Bases;

// Shows an icon over each beacon that the player can use now.
public sealed partial class BaseSegmentSystem
{
    private const string NotifyIcon = "Notify";

    /// <summary>How far inside the view a beacon gets its icon, and how far outside the view the icon goes.</summary>
    private const float Appears = 0, Disappears = -1;

    /// <summary>
    /// How high the icon hangs: the beacon, or the lamp of a lit one, stays visible below. Any higher, the icon would cover the
    /// building behind.
    /// </summary>
    private const float AboveBeacon = 3, AboveLamp = 2.7f;

    private static readonly Vector3 IconExtents = new(1, 0, 1);

    private readonly Dictionary<EBaseActivator, UIEntityIconItem> _icons = new(ReferenceEqualityComparer.Instance);

    protected override void OnFrame()
    {
        UpdateIcons();
        if (_passiveIncome.IsNone)
            return;
        // Only whole units are paid, so the fraction is paid by chance.
        var amount = Math.Floor(_passiveIncome.Amount * Clock.FrameTime / TimeSpan.SecondsPerMinute + Chance.Float());
        if (amount > 0)
            World?.Play?.Deliver(_passiveIncome with { Amount = amount });
    }

    private void UpdateIcons()
    {
        if (!Pace.IsDue(this) || CameraManagerZombies.Instance is not { } camera || Game.Instance is not { PlayUI.EntityIcons: { } reference })
            return;
        var layer = reference.GetObjectNoLoad();
        foreach (var segment in BaseSegments)
        {
            if (!segment.IsAlive())
                continue;
            foreach (var activator in segment.Activators)
            {
                var icon = _icons.GetValueOrDefault(activator);
                var isWanted = WantsIcon(segment, activator)
                    && camera.Frustum.GetVisibility(activator.Position, IconExtents) > (icon is null ? Appears : Disappears);
                if (isWanted == icon is not null)
                {
                    // The beacon may have been lit meanwhile, or have grown.
                    icon?.Offset = GetOffset(icon, activator);
                    continue;
                }
                if (layer is null)
                {
                    // The icons belong to a scene that is still loading. The next frames try again.
                    reference.ResolveObject();
                    return;
                }
                UpdateIcon(layer, activator, icon);
            }
        }
    }

    private static bool WantsIcon(BaseSegment segment, EBaseActivator activator) => segment.Mode switch
    {
        BaseSegment.Modes.Disabled => activator.EnablePlayerActivation && activator.Construction.BuildState == BuildStates.Unbuilt,
        BaseSegment.Modes.Activated => BaseStep.IsWaveNext(segment, filterSelected: true),
        _ => false,
    };

    private void UpdateIcon(UIEntityIcons layer, EBaseActivator activator, UIEntityIconItem? icon)
    {
        if (icon is not null)
        {
            layer.RemoveEntitySprite(ref icon);
            _icons.Remove(activator);
        }
        else if (layer.RequireEntitySprite(activator, NotifyIcon) is { } made)
        {
            made.Offset = GetOffset(made, activator);
            _icons[activator] = made;
        }
    }

    private static Vector3 GetOffset(UIEntityIconItem icon, EBaseActivator activator) =>
        new(0,
            activator is { Segment.IsActivated: true, EmitterPivot: { } lamp } ? lamp.Position.Y - icon.Target.GetWorldPosition().Y + AboveLamp
                : AboveBeacon, 0);
}
