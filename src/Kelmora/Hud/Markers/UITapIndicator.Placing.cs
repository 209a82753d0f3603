using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;
using Kelmora.Input;
using Kelmora.Units;
using Kelmora.Zombies;

namespace Kelmora.Hud;

// Where a ring lies.
public sealed partial class UITapIndicator
{
    /// <summary>Half the width of the ring around a thing of the world.</summary>
    private const float Reach = 50;

    /// <summary>Puts a ring where its target is now. One whose target is gone stays.</summary>
    public void UpdateAnchor(Instance marker)
    {
        var target = marker.Target.Value;
        if (!target.IsValid || marker.Graphic?.RectTransform is not { Parent: RectTransform area } ring)
            return;
        if (FindElement(target) is { } element)
        {
            SetAnchors(ring, area, element.RectIn(area));
            return;
        }
        marker.IsOutOfSight = true;
        // The map has signs of its own, and nothing in the land can be pressed there.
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

    /// <summary>The thing of the world around which a ring lies at this place of the screen.</summary>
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

    /// <summary>Another mission than the one that the squad is on wants it pressed: its flag is enough.</summary>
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

    /// <summary>Where a target is. For zombies it is the middle of those that are left, and none when there are none.</summary>
    private static Vector3? FindPosition(GenericTarget target) => target.Component switch
    {
        ZSystem => target.TryGetWorldPosition(),
        IEntityPosition place and not MonoEntity => place.Position,
        _ => FindTransform(target)?.Position,
    };
}
