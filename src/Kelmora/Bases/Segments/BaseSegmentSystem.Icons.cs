using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Bases;

// An icon over each beacon that waits for the player.
public sealed partial class BaseSegmentSystem
{
    private const string NotifyIcon = "Notify";

    /// <summary>How far within the view a beacon gets its icon, and how far outside it loses that.</summary>
    private const float Appears = 0, Disappears = -1;

    /// <summary>
    /// How high the icon hangs. The beacon itself stays in sight, and the lamp of one that is lit. Higher, it would hang at the house behind.
    /// </summary>
    private const float AboveBeacon = 3, AboveLamp = 2.7f;

    private static readonly Vector3 IconExtents = new(1, 0, 1);

    private readonly Dictionary<EBaseActivator, UIEntityIconItem> _icons = new(ReferenceEqualityComparer.Instance);

    protected override void OnFrame()
    {
        UpdateIcons();
        if (_passiveIncome.IsNone)
            return;
        // Whole units alone are paid; chance makes up for what is cut off.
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
                    // It may have been lit meanwhile, or have grown.
                    icon?.Offset = GetOffset(icon, activator);
                    continue;
                }
                if (layer is null)
                {
                    // It comes with its scene; the next frames look again.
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
