using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Menus;

// What lies under a press on the map that meets no icon.
public partial class UIMiniMap : IPointerClickHandler
{
    /// <summary>Why nobody gets to a base without a light.</summary>
    public string DarkBaseNote = "";

    /// <summary>Where a press sends the squad.</summary>
    public string LandNote = "";

    /// <summary>The map can't be pulled along. A small one opens the large one.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (UIMapItem.IsPull(pointer))
            return;
        if (Range > 0)
            PlayUI?.SetViewMode(UIPlay.ViewModes.Map);
        else
            PlayUI?.ShowRefusal(FindDarkBase(pointer.Position) is not { } dark ? LandNote : dark == World?.BaseSegmentSystem?.NextToWake ? DarkBaseNote
                : UISegmentItem.TurnNote,
                pointer.Position);
    }

    /// <summary>The land behind a point of the map; none for a small map, which lies over other land than it shows.</summary>
    private Vector3? FindGround(Vector2 screen) =>
        Range == 0 && CameraManager.FindMainCamera() is { } camera ? camera.ScreenRay(screen).ProjectTo(Vector3.UnitY, 0) : null;

    private BaseSegment? FindDarkBase(Vector2 screen) =>
        FindGround(screen) is { } ground && World?.GetBaseSegment(ground) is { IsActivated: false } segment ? segment : null;
}
