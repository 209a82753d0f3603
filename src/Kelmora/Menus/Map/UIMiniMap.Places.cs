using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Menus;

// A click on a place of the map without an icon.
public partial class UIMiniMap : IPointerClickHandler
{
    /// <summary>The text that tells why the player can't visit a dark base.</summary>
    public string DarkBaseNote = "";

    /// <summary>The text that tells from where the player can send the squad.</summary>
    public string LandNote = "";

    /// <summary>
    /// On the small map, opens the large one. On the large map, tells the player why nothing happens, except after a drag.
    /// </summary>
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

    /// <summary>
    /// The place on the land behind a point of the map; null for a small map, which doesn't lie over the land that it shows.
    /// </summary>
    private Vector3? FindGround(Vector2 screen) =>
        Range == 0 && CameraManager.FindMainCamera() is { } camera ? camera.ScreenRay(screen).ProjectTo(Vector3.UnitY, 0) : null;

    private BaseSegment? FindDarkBase(Vector2 screen) =>
        FindGround(screen) is { } ground && World?.GetBaseSegment(ground) is { IsActivated: false } segment ? segment : null;
}
