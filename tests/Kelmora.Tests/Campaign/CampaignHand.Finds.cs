using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Tests.Campaign;

// When no mission needs the squad, the player looks around: journals, blueprints, boxes, levers, cash machines.
internal sealed partial class CampaignHand
{
    private const double LongestWalk = 150;
    private const double AskAgain = 30;

    /// <summary>Seconds for which the player walks on before another thing beside the road tempts him.</summary>
    private const double Determined = 25;

    /// <summary>The distance at which the player sees a thing, and the smaller one at which he picks it up on the way to something else.</summary>
    private const float Sight = 25, Roadside = 12;

    /// <summary>How far from a lit base, and from the place of a mission, a player strolls who has nothing else to do.</summary>
    private const float StrollFromBase = 70, StrollFromMission = 45;

    private readonly HashSet<string> _seen = [];
    private (MonoEntity Thing, double Since)? _errand;
    private double _strayed;

    /// <param name="isOnTheWay">To where a mission leads.</param>
    private bool LookAround(bool isOnTheWay)
    {
        if (_errand is var (thing, since))
        {
            if (thing.IsAlive() && thing.IsRegistered && !IsFound(thing) && !IsPulled(thing) && Now - since < LongestWalk)
            {
                // A vehicle has to be asked twice: it is paid for first, and then repaired.
                if (World.Squad!.Tasks.Count == 0 || thing is EVehicle && (Now - since) % AskAgain < Step)
                    World.Squad.AppendTask(new TaskInteract((IInteractable)thing), cancelExisting: true, playEffects: true);
                return true;
            }
            diary.First($"{(!thing.IsAlive() || IsFound(thing) || IsPulled(thing) ? "found" : "tried")} {NameOf(thing)}");
            (_errand, _strayed) = (null, Now);
            Take(thing is ELoreCache ? Habits.Page : Habits.Click);
            return true;
        }
        if (Now - _outSince > Habits.Outing || isOnTheWay && (World.Soldier is not { Task: TaskMove } || Now - _strayed < Determined))
            return false;
        MonoEntity? nearest = null;
        foreach (var entity in World.Entities)
            if ((entity.IsLive || entity is EVehicle) && IsWorthAWalk(entity) && !IsFound(entity) && !_seen.Contains(NameOf(entity))
                && GetDistance(entity) is var distance
                && (nearest is null || distance < GetDistance(nearest))
                && (isOnTheWay ? distance < (entity is EVehicle ? Sight : Roadside) : distance < Sight || IsKnownLand(entity.Position)))
                nearest = entity;
        if (nearest is null)
            return false;
        if (GetDistance(nearest) > Sight)
            Take(Habits.Look);
        _seen.Add(NameOf(nearest));
        _errand = (nearest, Now);
        World.Squad!.SetMission(null, forceChange: true);
        World.Squad.AppendTask(new TaskInteract((IInteractable)nearest), cancelExisting: true, playEffects: true);
        return true;
    }

    private bool IsKnownLand(Vector3 place)
    {
        foreach (var segment in Bases)
            if (segment.IsActivated && Ground.DistanceSqr(segment.Position, place) < StrollFromBase * StrollFromBase)
                return true;
        foreach (var mission in World.MissionSystemV2!.AllMissions)
            if (diary.Has($"mission {mission.SceneObject.Name} begun")
                && Ground.DistanceSqr(mission.SceneObject.Transform.Position, place) < StrollFromMission * StrollFromMission)
                return true;
        return false;
    }

    /// <summary>True for things that a player would walk to. Things of a mission are left to the mission.</summary>
    private static bool IsWorthAWalk(MonoEntity thing) => thing.SceneObject.GetAbove<MissionV2>() is null
        && (thing is IInteractable and (ActivatableEntity or EBlueprint or EDestructableResource or EInteractToActivate)
            || thing is EVehicle vehicle && CanPay(vehicle));

    private static bool IsFound(MonoEntity thing) =>
        thing is ActivatableEntity { IsActivated: true } or EVehicle { IsActivated: true } or EBlueprint { SceneObject.Active: false };

    /// <summary>Levers have no state, so one counts as pulled when the squad stands beside it without an order.</summary>
    private static bool IsPulled(MonoEntity thing) => thing is EInteractToActivate && World.Squad!.Tasks.Count == 0 && GetDistance(thing) < 3;

    /// <summary>True when the player has enough coins left after that to go on building.</summary>
    private static bool CanPay(EVehicle vehicle) => Owner.CanAfford((vehicle.UnlockCost + vehicle.RepairCost) * 2);

    private static string NameOf(MonoEntity thing) => $"{thing.GetType().Name} {thing.SceneObject.Name} ({thing.Position.X:0}, {thing.Position.Z:0})";

    private static float GetDistance(MonoEntity thing) => Vector3.Distance(thing.Position, World.Squad!.Position);
}
