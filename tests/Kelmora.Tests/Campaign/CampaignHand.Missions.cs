using Kelmora.Bases;
using Kelmora.Missions;
using Kelmora.Tests.Missions;
using Kelmora.Units;

namespace Kelmora.Tests.Campaign;

// What the player does with the squad: the first open mission that needs it.
internal sealed partial class CampaignHand
{
    private const double Patience = 400;
    private const double LongestWait = 1_800;

    // Per run of a mission, because a repeated one begins anew. Only the time that the player spends on the mission counts.
    private readonly Dictionary<MissionInstanceV2, (int Task, double Spent)> _progress = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<MissionV2, double> _putOff = [];

    /// <summary>False for missions that are done in the bases.</summary>
    private static bool NeedsSquad(MissionV2 mission) => mission.SceneObject.Name is not ("first-shift" or "long-shot" or "last-lamp");

    /// <summary>Claims the reward of a finished mission, wherever the player is.</summary>
    private bool Claim()
    {
        var missions = World.MissionSystemV2!;
        foreach (var mission in missions.AllMissions)
            if (missions.GetMissionInstance(mission) is { } instance && missions.GetMissionIsClaimable(instance))
            {
                missions.ClaimMissionReward(instance);
                diary.Note($"paid for {mission.SceneObject.Name}");
                Take(Habits.Page);
                // While the first base is still attacked, the player looks after it between two missions.
                if (_isOut && Bases[0].Level > 0 && GetWavesLeft(Bases[0]) > 0)
                    GoTo(isOut: false);
                return true;
            }
        return false;
    }

    /// <summary>Goes out with the squad. False when there is nothing to do, or it is time to look after the bases.</summary>
    private bool Explore()
    {
        var missions = World.MissionSystemV2!;
        MissionInstanceV2? next = null;
        foreach (var mission in missions.AllMissions)
        {
            if (missions.GetMissionInstance(mission) is { } instance && instance.GetIsActive() && NeedsSquad(mission) && !IsPutOff(mission))
                next ??= instance;
        }
        // The player does not look around while a mission's clock runs.
        if (!habits.IsPoor && Bases[0].Level > 0 && next?.Mission.SceneObject.Name != "signals" && LookAround(isOnTheWay: next is not null))
        {
            diary.Enjoy();
            return true;
        }
        if (next is null)
            return false;
        diary.Enjoy();
        if (diary.First($"mission {next.Mission.SceneObject.Name} begun"))
        {
            Take(Habits.Look);
            return true;
        }
        if (IsStuck(next) || Bases[0].IsActivated && Now - _outSince > Habits.Outing)
            return false;
        switch (next.Mission.SceneObject.Name)
        {
            case "landing" when !next.GetIsTaskComplete(0): WalkTo(new(146, 229)); break;
            case "landing": break;
            case "beacon": Bases[0].Activators[0].AttemptBeginInteraction(); break;
            case "toll-road" when Bases[2].IsHostile: Silence(Bases[2]); break;
            case not "supply" when ReferenceEquals(World.Squad!.Mission, next) && next.GetTaskOverrides() is [] && StoryHand.Help(next): break;
            default: TakeUp(next); break;
        }
        return true;
    }

    private static void TakeUp(MissionInstanceV2 mission)
    {
        if (!ReferenceEquals(World.Squad!.Mission, mission))
            World.Squad.SetMission(mission, forceChange: true);
        else
            StoryHand.GoOn(mission);
    }

    private static void WalkTo(Vector2 place)
    {
        var goal = new Vector3(place.X, 0, place.Y);
        if (World.Squad!.Tasks is not [TaskMove, ..] && Vector2.Distance(new(World.Squad.Position.X, World.Squad.Position.Z), place) > 2)
            World.Squad.AppendTask(new TaskMove(goal, isTerrain: true), cancelExisting: true, playEffects: true);
    }

    private static void Silence(BaseSegment segment)
    {
        if (World.Squad!.Tasks is not [TaskSoldierAttackEntity, ..]
            && segment.Structures.OfType<ETurret>().FirstOrDefault(turret => turret.IsHostile) is { } turret)
            World.Squad.AppendTask(new TaskSoldierAttackEntity(new GenericTarget(turret)), cancelExisting: true, playEffects: true);
    }

    /// <summary>True when a mission has made no progress for long. The player then tries something else, and comes back later.</summary>
    private bool IsStuck(MissionInstanceV2 mission)
    {
        var done = mission.Mission.TaskDisplays.Length;
        for (var i = 0; i < mission.Mission.TaskDisplays.Length; i++)
            if (!mission.GetIsTaskComplete(i))
                done = Math.Min(done, i);
        var now = Now;
        if (!_progress.TryGetValue(mission, out var last) || last.Task != done)
        {
            _progress[mission] = (done, 0);
            return false;
        }
        _progress[mission] = (done, last.Spent + Step);
        if (last.Spent < Patience)
            return false;
        _progress.Remove(mission);
        _putOff[mission.Mission] = now + LongestWait / 3;
        var place = World.Squad!.Position;
        var offers = mission.GetTaskOverrides().Select(task => task is ITaskLocation place ? $"{task} {place.Location}" : $"{task}");
        diary.Note($"STUCK in {mission.Mission.SceneObject.Name}, task {done}, squad at ({place.X:0}, {place.Z:0}), "
            + $"health {World.Soldier!.HitPoints}, does {World.Soldier.Task}, is offered {string.Join(" ", offers)}");
        return true;
    }

    private bool IsPutOff(MissionV2 mission) => _putOff.TryGetValue(mission, out var until) && Now < until;

    private void Forget()
    {
        _progress.Clear();
        _putOff.Clear();
        _lostWith.Clear();
        _battle = null;
        _errand = null;
        _openBox = null;
        (_isOut, _line, _free) = (true, null, 0);
    }
}
