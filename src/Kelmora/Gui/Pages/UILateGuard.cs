using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Input;

namespace Kelmora.Gui;

/// <summary>
/// Lies over everything for a moment after something has gone by itself: a press that was meant for it comes too late, and shall
/// not meet what lay below.
/// </summary>
public sealed class UILateGuard : UIHitSurface
{
    // Once it has faded he sees which buttons are there again.
    private const double ButtonSeconds = 0.5;

    // A squad that was sent away is worse than one that has to be told twice.
    private const double LandSeconds = 1.2;

    private readonly List<(Rect Place, double Since)> gone = [];
    private readonly List<InterfaceHit> behind = [];
    private bool isLooking;

    /// <summary>For whoever goes by himself.</summary>
    public static void Keep(RectTransform? card)
    {
        if (card?.SceneObject is { IsLive: true } thing && thing.GetAbove<Canvas>() is { } canvas)
            thing.GetAbove<GUIRootKv>()?.Guard?.Keep(canvas.ScreenRect(card));
    }

    /// <param name="place">On the screen.</param>
    public void Keep(Rect place)
    {
        gone.Add((place, Clock.UnscaledNow));
        SceneObject.Active = true;
    }

    public override bool TakesHit(Vector2 screen)
    {
        foreach (var (place, since) in gone)
            if (!isLooking && place.Contains(screen) && (Clock.UnscaledNow - since < ButtonSeconds || IsLand(screen)))
                return true;
        return false;
    }

    protected override void OnFrame()
    {
        gone.RemoveAll(static card => Clock.UnscaledNow - card.Since > LandSeconds);
        SceneObject.Active = gone.Count > 0;
        // The pointer looks again, though nothing has moved.
        MarkMesh();
    }

    /// <summary>A press would only send the squad there.</summary>
    private bool IsLand(Vector2 screen)
    {
        isLooking = true;
        InterfaceRay.FindAll(screen, behind);
        isLooking = false;
        return behind is [{ Object: { } first }, ..] && first.GetAbove<UXInteractionSurface>() is not null && UIPlay.Instance?.PlayDispatcher?.IsMeant(screen) != true;
    }
}
