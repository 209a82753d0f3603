using Kelmora.Engine.Devices;
using Kelmora.Engine.Graphics;
using Kelmora.Hud;
using StateMask = Kelmora.Input.Performance.StateMask;

namespace Kelmora.Input;

/// <summary>
/// Turns the player's input into actions: moves the view by keys, screen edges and the wheel, and gives each gesture to
/// exactly one interaction.
/// </summary>
[FrameOrder(FrameOrders.Hands)]
public sealed partial class UXPlayDispatcher : UXDispatcher
{
    private const int Left = 0;
    private const int Right = 1;
    private const int Middle = 2;

    public UXInteractionSurface? Interactions;
    public UXPlacement? Placement;
    public UXGameInteractionDispatcher? GameInteractions;

    public UIPlay? PlayUI { get; private set; }
    public Play? Play { get; private set; }
    public World? World => Play?.World;

    /// <summary>True while the player is out in the land, where the squad takes orders.</summary>
    public bool IsExploring => PlayUI is { ViewMode: UIPlay.ViewModes.Explore };

    /// <summary>Connects the gestures to a game.</summary>
    public void Initialise(UIPlay playUI)
    {
        PlayUI = playUI;
        Play = playUI.Play;
        if (Interactions.IsAlive())
            Interactions.EventDispatcher = this;
    }

    protected override void OnFrame()
    {
        if (!Interactions.IsAlive() || !Play.IsAlive())
            return;
        var isCovered = PlayUI is { IsCovered: true };
        var explorer = IsExploring && !isCovered && Play.Camera.IsAlive() ? Play.Camera : null;
        if (explorer is not null)
        {
            Push(explorer);
            Zoom(explorer);
        }
        if (!Play.IsLoaded)
            return;
        if (!isCovered && InputState.WentDown(Key.Escape) && BreakOff())
            InputState.Use(Key.Escape);

        var main = CameraManager.FindMainCamera();
        if (main.IsAlive())
            RememberView(main);
        // The system cancels a touch that was the palm of a hand, or a part of a system gesture.
        foreach (ref readonly var touch in InputState.Touches)
            if (touch.Phase == TouchPhase.Cancelled)
                OnFocus(false);
        for (var i = 0; i < Performances.Count; i++)
        {
            var performance = Performances[i];
            if (performance.Interaction is not null || OfferHeld(performance, explorer))
                performance.Interaction!.OnUpdate(performance);
            else if (main.IsAlive() && performance.GetCount(StateMask.Anything) > 0)
                OfferPress(performance, main, explorer);
        }
    }

    /// <summary>Cancels all gestures when the window loses the focus, so that nothing is dropped or placed.</summary>
    protected override void OnFocus(bool focused)
    {
        if (focused)
            return;
        foreach (var performance in Performances)
            performance.SetInteraction(null, true);
    }

    /// <summary>Cancels what the player is placing or carrying; returns false when there is nothing.</summary>
    private bool BreakOff()
    {
        foreach (var target in (ReadOnlySpan<object?>)[Play!.PlacementManager, Play.AbilityManager])
            if (target is IPlacementInterface { IsActive: true } placement)
            {
                placement.Cancel();
                return true;
            }
        if (GameInteractions?.EntityDrag is not { Instances: [var drag, ..] })
            return false;
        drag.Performance.SetInteraction(null, true);
        return true;
    }

    /// <summary>Offers a gesture to interactions that can take it at any time, and not only at its beginning.</summary>
    private bool OfferHeld(Performance performance, CameraGame? explorer)
    {
        if (explorer is not null && CameraKeys.IsHeld && performance.SetInteraction(GameInteractions?.CameraControls, true))
            return true;
        if (Placement is not null && (performance.IsMouse || performance.DownCount > 0))
        {
            OfferPlacement(performance, Play!.PlacementManager as IPlacementInterface, UXPlacement.Modes.Auto);
            OfferPlacement(performance, Play.AbilityManager as IPlacementInterface, UXPlacement.Modes.Direct);
        }
        return performance.Interaction is not null;
    }

    private void OfferPlacement(Performance performance, IPlacementInterface? placement, UXPlacement.Modes mode)
    {
        if (placement is not { IsActive: true })
            return;
        Placement!.Initialise(placement, mode);
        performance.SetInteraction(Placement, false);
    }

    /// <summary>Offers a press to other interactions when the first one had no use for it.</summary>
    internal void OfferPress(Performance performance)
    {
        if (CameraManager.FindMainCamera() is { } main)
            OfferPress(performance, main, null);
    }

    private void OfferPress(Performance performance, Camera main, CameraGame? explorer)
    {
        if ((performance.OnState(Left, PointerStates.Down) || !IsExploring && performance.OnState(Right, PointerStates.Down)) && GameInteractions is not null)
        {
            var place = performance.GetPositionCurrent(StateMask.Anything);
            // While the view goes to the lamp of a base that wakes or has held its wave, a press hits something else than the player meant.
            if (World is { BattleSystem.IsShowingLamp: true } || !IsExploring && PlayUI is { IsWatchingLampWake: true })
                return;
            var isLate = IsForClosedBox(place) || IsForThrow(place);
            var target = isLate ? null : FindMarked(place) ?? RaycastEntity(GetSeen(main, place));
            if (GameInteractions.BeginInteraction(performance, target, isLate))
                performance.SetInteraction(GameInteractions, false);
        }
        if (performance.OnState(Right, PointerStates.Down) && performance.Interaction is null && !IsForThrow(performance.PositionCurrent))
        {
            if (GameInteractions?.EntityOrder is { } order && order.CanInteract(null))
                performance.SetInteraction(order, false);
            if (performance.Interaction is null && GameInteractions?.EntityMove is { } move && move.CanInteract(null))
                performance.SetInteraction(move, false);
        }
        if (performance.IsDragged(Middle) && explorer is not null)
            Pull(explorer, main, performance);
    }
}
