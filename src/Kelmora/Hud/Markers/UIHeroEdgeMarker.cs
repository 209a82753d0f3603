using Kelmora.Engine.Interface;
using Kelmora.Input;

namespace Kelmora.Hud;

/// <summary>
/// A marker at the edge of the view, in the direction of the squad, while the squad is outside this object's rectangle and the
/// camera doesn't follow it. A click shows the squad.
/// </summary>
[FrameOrder(FrameOrders.Overlays)]
public sealed class UIHeroEdgeMarker : UIPlayComponent
{
    private const float Height = 2;
    private const float FadesFrom = 0.4f;
    private const float FadeWidth = 0.1f;
    private const float Unseen = 0.001f;

    // The small map lies in the lower right corner. Before the marker gets there, it rises above the map. All are shares of its room.
    private const float RisesFrom = 0.7f;
    private const float RiseWidth = 0.1f;
    private const float AboveMap = 0.32f;

    /// <summary>The part that moves within the rectangle of its parent.</summary>
    public RectTransform? Marker;

    public CanvasGroup? Group;

    public MonoEntity? Tracking { get; private set; }

    public void SetEntity(MonoEntity? entity)
    {
        Tracking = entity;
        SceneObject.Active = entity is not null;
    }

    public void SetCameraTrack()
    {
        if (World?.Squad is { } squad)
            PlayUI?.BeginViewSquad(squad);
    }

    protected override void OnAfterFrame()
    {
        if (!Tracking.IsAlive() || Marker is null || Transform is not RectTransform area || GetAbove<Canvas>() is not { } canvas
            || CameraManager.FindMainCamera() is not { } camera)
            return;
        var screen = camera.WorldToScreen(Tracking.Position + Vector3.UnitY * Height);
        if (!canvas.ScreenToLocal(area, screen.AsVector2(), out var local))
            return;
        var offset = (local - area.Rect.Min) / area.Rect.Size - new Vector2(0.5f);
        // For a point behind the camera, the projection is upside down.
        if (screen.Z < 0)
            offset = -offset;
        var reach = MathF.Max(MathF.Abs(offset.X), MathF.Abs(offset.Y));
        var alpha = screen.Z < 0 ? 1 : Scalar.Clamp01((reach - FadesFrom) / FadeWidth);
        if (Group is not null)
        {
            Group.Alpha = alpha;
            Group.BlocksHits = alpha > 0.5f;
        }
        if (alpha <= Unseen || reach == 0)
            return;
        var place = offset * (0.5f / reach) + new Vector2(0.5f);
        place.Y = MathF.Max(place.Y, AboveMap * Scalar.Clamp01((place.X - RisesFrom) / RiseWidth));
        Marker.SetAnchors(place, place);
        Marker.Pivot = place;
    }
}
