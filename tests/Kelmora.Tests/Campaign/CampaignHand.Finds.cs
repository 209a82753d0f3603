using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Tests.Campaign;

// When no mission needs the squad it looks around: journals, blueprints, boxes, levers, cash machines.
internal sealed partial class CampaignHand
{
    private const double LongestWalk = 150;
    private const double AskAgain = 30;

    /// <summary>Walks on for so long, before something else beside the road tempts him.</summary>
    private const double Determined = 25;

    /// <summary>What lies so near is seen; on the way to something else it is only picked up beside the road.</summary>
    private const float Sight = 25, Roadside = 12;

    /// <summary>How far from a lit base, and from where a mission led, somebody strolls who has nothing else to do.</summary>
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
                // Some things want to be asked twice: a vehicle is paid for, and then repaired.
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

    /// <summary>What belongs to a mission is left to it.</summary>
    private static bool IsWorthAWalk(MonoEntity thing) => thing.SceneObject.GetAbove<MissionV2>() is null
        && (thing is IInteractable and (ActivatableEntity or EBlueprint or EDestructableResource or EInteractToActivate)
            || thing is EVehicle vehicle && CanPay(vehicle));

    private static bool IsFound(MonoEntity thing) =>
        thing is ActivatableEntity { IsActivated: true } or EVehicle { IsActivated: true } or EBlueprint { SceneObject.Active: false };

    /// <summary>Levers do not say that they were pulled.</summary>
    private static bool IsPulled(MonoEntity thing) => thing is EInteractToActivate && World.Squad!.Tasks.Count == 0 && GetDistance(thing) < 3;

    /// <summary>And has enough left to go on building.</summary>
    private static bool CanPay(EVehicle vehicle) => Owner.CanAfford((vehicle.UnlockCost + vehicle.RepairCost) * 2);

    private static string NameOf(MonoEntity thing) => $"{thing.GetType().Name} {thing.SceneObject.Name} ({thing.Position.X:0}, {thing.Position.Z:0})";

    private static float GetDistance(MonoEntity thing) => Vector3.Distance(thing.Position, World.Squad!.Position);
}
