using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Hud;

// Finds the place of a ring on the screen.
public sealed partial class UITapIndicator
{
    /// <summary>Half the width of a ring around an object in the world.</summary>
    private const float Reach = 50;

    /// <summary>Moves a ring to its target. A ring whose target is gone stays in place.</summary>
    public void UpdateAnchor(Instance marker)
    {
        var target = marker.Target.Value;
        if (!target.IsValid || marker.Graphic?.RectTransform is not { Parent: RectTransform area } ring)
            return;
        if (FindElement(target) is { } element)
        {
            marker.IsOutOfSight = !CanvasGroup.IsInteractableAt(element);
            SetAnchors(ring, area, element.RectIn(area));
            return;
        }
        marker.IsOutOfSight = true;
        // The map has marks of its own, and nothing on the land can be clicked there.
        if (UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Map } || IsForLater(target)
            || target.Component is MonoEntity { World.Selection: { } selection } pressed && selection.ContainsItem(pressed))
            return;
        if (FindPosition(target) is not { } position || CameraManager.FindMainCamera() is not { } camera || Canvas is not { } canvas)
            return;
        var screen = camera.WorldToScreen(position);
        if (screen.Z <= 0 || !canvas.ScreenPointToLocalPointInRectangle(area, screen.AsVector2(), out var local)
            || FreeArea is { } free && !UIArrowIndicator.IsWithin(canvas, free, screen.AsVector2()))
            return;
        marker.IsOutOfSight = false;
        SetAnchors(ring, area, new Rect(local.X, local.Y, 0, 0).Expand(Reach));
    }

    /// <summary>The object in the world whose ring lies at a point of the screen; null when there is none.</summary>
    public Component? FindTarget(Vector2 screen)
    {
        foreach (var marker in _instances)
            if (marker is { IsOutOfSight: false, Mode: Modes.Continual, Graphic.RectTransform: { Parent: RectTransform area } ring }
                && FindElement(marker.Target.Value) is null
                && Canvas is { } canvas && canvas.ScreenPointToLocalPointInRectangle(area, screen, out var local)
                && Vector2.Distance(local, area.Rect.Min + (ring.AnchorMin + ring.AnchorMax) / 2 * area.Rect.Size) < Reach)
                return marker.Target.Value.Component as Component;
        return null;
    }

    /// <summary>True when only a mission that the squad isn't on needs this target. Its icon is enough then.</summary>
    internal static bool IsForLater(GenericTarget target) =>
        UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Explore, World: { Squad.Mission: { } own, MissionSystemV2: { } missions } }
            && !own.GetIsPointingAt(target)
            && missions.FindPointingAt(target) is { Mission: { IsExploreMission: true, IsForcedMission: false } };

    private static void SetAnchors(RectTransform ring, RectTransform area, Rect place)
    {
        var rect = area.Rect;
        ring.SetAnchors(rect.Unlerp(place.Min), rect.Unlerp(place.Max));
    }

    private static RectTransform? FindElement(GenericTarget target) => FindTransform(target) as RectTransform;

    private static Transform? FindTransform(GenericTarget target) => target.Component as Transform ?? (target.Component as Component)?.Transform;

    /// <summary>
    /// The place of a target. For a group of sleepers it is the middle of those that are alive; null when there are none.
    /// </summary>
    private static Vector3? FindPosition(GenericTarget target) => target.Component switch
    {
        ZSystem => target.TryGetWorldPosition(),
        IEntityPosition place and not MonoEntity => place.Position,
        _ => FindTransform(target)?.Position,
    };
}
