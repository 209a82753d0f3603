using Kelmora.Hud;

namespace Kelmora.Input;

// Shows the player that a press was noticed.
public partial class UXGameInteractionDispatcher
{
    /// <summary>
    /// Tells the player why a press did nothing, or only sent the squad there. If there is no reason to give, shows a
    /// ring on the ground.
    /// </summary>
    private void Answer(Instance instance)
    {
        if (PlayDispatcher.PlayUI is not { } hud || FollowSign(hud, PlayDispatcher.FindSeenPlace(instance.Performance.PositionCurrent))
            || World?.Raycast(instance.InitialSight, out var hit) != true)
            return;
        var refusing = instance.Entity.IsAlive() ? instance.Entity as IRefusing : null;
        if (!PlayDispatcher.IsExploring)
            refusing ??= hud.ActiveSegment?.FindGround(hit.Position);
        // A press beside an open panel only closes that panel.
        var isFree = World.Selection is not { Count: > 0 } && hud.CommandUI?.GetObjectNoLoad()?.ActiveDialog is null;
        if (isFree && refusing?.Refusal is { } reason)
            hud.ShowRefusal(reason, instance.Performance.PositionCurrent);
        else if (isFree && hud is { ViewMode: UIPlay.ViewModes.Base, ActiveSegment: { } home } && !home.Contains(hit.Position)
            && hud.BasePanel?.GetObjectNoLoad()?.RefuseOutside(instance.Performance.PositionCurrent) == true)
            return;
        else if (instance.SubInteraction is not UXEntityMoveInteraction)
            World.InstancedReticle?.Nod(hit.Position);
    }

    /// <summary>
    /// Leaves the view of a base when the player pressed a mission's sign there, because missions are for the squad.
    /// </summary>
    private bool FollowSign(UIPlay hud, Vector2 place) =>
        hud.ViewMode == UIPlay.ViewModes.Base && PlayDispatcher.IsMarked(place) && hud.GoOut(hud.EntityIcons!.GetObjectNoLoad()!.FindMission(place));
}
