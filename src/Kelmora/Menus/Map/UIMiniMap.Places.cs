using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Menus;

// What lies under a press on the map that meets no icon.
public partial class UIMiniMap : IPointerClickHandler
{
    private const float NearestPath = 6;

    /// <summary>The map can't be pulled along. A small one opens the large one.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (UIMapItem.IsPull(pointer))
        {
            PlayUI?.ShowToolAlert("All that is known is in view already.", pointer.Position);
            return;
        }
        if (Range > 0)
            PlayUI?.SetViewMode(UIPlay.ViewModes.Map);
        else if (FindGround(pointer.Position) is { } ground && Describe(ground) is { } answer)
            PlayUI?.ShowToolAlert(answer, pointer.Position);
    }

    /// <summary>A small map lies over other land than it shows.</summary>
    private Vector3? FindGround(Vector2 screen) =>
        Range == 0 && CameraManager.FindMainCamera() is { } camera ? camera.ScreenRay(screen).ProjectTo(Vector3.UnitY, 0) : null;

    private bool IsDarkBase(Vector2 screen) => FindGround(screen) is { } ground && World?.GetBaseSegment(ground) is { IsActivated: false };

    /// <summary>Nothing beyond the land.</summary>
    private string? Describe(Vector3 ground)
    {
        if (World is not { TerrainSystem: { IsLoaded: true } terrain } || !terrain.HeightMap.Grid.IsInBounds(terrain.WorldToCell(ground)))
            return null;
        if (World.GetBaseSegment(ground) is { IsActivated: false })
            return "A base without a light. What leads to it stands under \"Bases\".";
        foreach (var zone in World.Zones)
            if (zone.GetContains(ground))
                return zone.IsActivated ? $"{zone.Display.Name}. {zone.Display.Subtitle}." : "A place with a name. You have not walked there yet.";
        return World.SampleNavPosition(ground, out _, NearestPath) ? "Only land. Under \"Explore\" a click sends the squad, and the arrow keys move the view." : "Nobody can walk there.";
    }
}
