using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Tests.Campaign;

// When no mission needs the squad it looks around: journals, blueprints, boxes, levers, cash machines.
internal sealed partial class CampaignHand
{
    private const double LongestWalk = 150;
    private const double AskAgain = 30;

    private readonly HashSet<string> _seen = [];
    private (MonoEntity Thing, double Since)? _errand;

    private void LookAround()
    {
        var now = diary.Now.TotalSeconds;
        if (_errand is var (thing, since))
        {
            if (thing.IsAlive() && thing.IsRegistered && !IsFound(thing) && now - since < LongestWalk)
            {
                // Some things want to be asked twice: a vehicle is paid for, and then repaired.
                if (World.Squad!.Tasks.Count == 0 || thing is EVehicle && (now - since) % AskAgain < habits.Pace)
                    World.Squad.AppendTask(new TaskInteract((IInteractable)thing), cancelExisting: true, playEffects: true);
                return;
            }
            diary.First($"{(!thing.IsAlive() || IsFound(thing) ? "found" : "tried")} {NameOf(thing)}");
            _errand = null;
        }
        MonoEntity? nearest = null;
        foreach (var entity in World.Entities)
            if ((entity is IInteractable and (ActivatableEntity or EBlueprint or EDestructableResource or EInteractToActivate) || entity is EVehicle vehicle && CanPay(vehicle)) && !IsFound(entity) && !_seen.Contains(NameOf(entity))
                && (nearest is null || GetDistance(entity) < GetDistance(nearest)))
                nearest = entity;
        if (nearest is null)
            return;
        _seen.Add(NameOf(nearest));
        _errand = (nearest, now);
        World.Squad!.SetMission(null, forceChange: true);
        World.Squad.AppendTask(new TaskInteract((IInteractable)nearest), cancelExisting: true, playEffects: true);
    }

    private static bool IsFound(MonoEntity thing) =>
        thing is ActivatableEntity { IsActivated: true } or EVehicle { IsActivated: true } or EBlueprint { SceneObject.Active: false };

    /// <summary>And has enough left to go on building.</summary>
    private static bool CanPay(EVehicle vehicle) => Owner.CanAfford((vehicle.UnlockCost + vehicle.RepairCost) * 2);

    private static string NameOf(MonoEntity thing) => $"{thing.GetType().Name[1..]} {thing.SceneObject.Name} ({thing.Position.X:0}, {thing.Position.Z:0})";

    private static float GetDistance(MonoEntity thing) => Vector3.DistanceSquared(thing.Position, World.Squad!.Position);
}
