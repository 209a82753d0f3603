/*
 * Filters the active missions by mode, sorts them into a list that the caller owns, and can cut
 * that list to a maximum. The same filter serves the check for emptiness, the count of notices and
 * the marking as seen, so they follow the same mode rules. Those three ignore channels and the
 * maximum, so the count can be higher than the number of rows.
 */
using Kelmora.Bases;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Menus;

// Chooses which missions are listed, in which order, and which of them are new.
public partial class UIMissionsList
{
    /// <summary>
    /// Missions are only added here, so one that was seen stays seen for as long as this list
    /// exists.
    /// </summary>
    private readonly HashSet<MissionInstanceV2> _seenMissions = [];

    private IReadOnlyList<MissionInstanceV2?> Running => World?.MissionSystemV2?.ActiveMissions ?? [];

    public bool HasValidItems() => HasValidItems(Mode);

    public virtual bool HasValidItems(Modes mode)
    {
        var running = Running;
        for (var i = 0; i < running.Count; i++)
            if (Includes(running[i], mode))
                return true;
        return false;
    }

    /// <summary>
    /// Fills a list with the missions to show: those with a squad first, then those with a reward, those that lead to a dark
    /// base, and the others in the order of the scene. Of each channel, only the first incomplete mission is listed.
    /// </summary>
    public void FillMissions(List<MissionInstanceV2> missions)
    {
        missions.Clear();
        var running = Running;
        for (var i = 0; i < running.Count; i++)
        {
            if (running[i] is not { } mission || !Includes(mission, Mode))
                continue;
            var place = 0;
            // Passing equal orders keeps missions of the same rank in the order of the source.
            // Orders 3, -2, 3 become -2, 3, 3, with the earlier 3 still ahead.
            while (place < missions.Count && GetOrder(missions[place]) <= GetOrder(mission))
                place++;
            missions.Insert(place, mission);
        }
        // Channels are checked after sorting, so that the mission kept is the one that ranks
        // highest. Stepping back after a removal keeps the next mission from being skipped.
        for (var i = 0; i < missions.Count; i++)
            if (IsChannelTaken(missions, i))
                missions.RemoveAt(i--);
    }

    /// <summary>Shortens a list. Missions whose reward waits replace missions that have not begun.</summary>
    public static void LimitMissions(List<MissionInstanceV2> missions, int count)
    {
        if (count < 0 || missions.Count <= count)
            return;
        // Each complete mission beyond the limit takes the last place within it whose mission has
        // not got past Prewarm. With a limit of 2 and the list active, prewarm, complete, the
        // third replaces the second. When no such place is left, the rest is cut off.
        for (var i = count; i < missions.Count; i++)
        {
            if (!missions[i].GetIsComplete())
                continue;
            var waiting = count - 1;
            while (waiting >= 0 && missions[waiting].State > MissionInstanceV2.MissionStates.Prewarm)
                waiting--;
            if (waiting < 0)
                break;
            missions[waiting] = missions[i];
        }
        missions.RemoveRange(count, missions.Count - count);
    }

    public int GetNotifyingMissions()
    {
        var running = Running;
        var count = 0;
        // A mission without task overrides counts even after it was seen; one with overrides
        // counts only until then.
        for (var i = 0; i < running.Count; i++)
            if (running[i] is { } mission && Includes(mission, Mode) && (mission.GetTaskOverrides().Count == 0 || !GetHasMissionBeenSeen(mission)))
                count++;
        return count;
    }

    /// <summary>Marks all listed missions as seen.</summary>
    public void ClearNotifyingMissions()
    {
        var running = Running;
        for (var i = 0; i < running.Count; i++)
            if (Includes(running[i], Mode))
                _seenMissions.Add(running[i]!);
    }

    public bool GetHasMissionBeenSeen(MissionInstanceV2 instance) => _seenMissions.Contains(instance);

    /// <summary>Whether a listed mission has not begun and has no squad.</summary>
    public bool GetIsMissionImportant(MissionInstanceV2 instance) =>
        instance.State < MissionInstanceV2.MissionStates.Active && instance.ActiveSquad is null && Includes(instance, Mode);

    /// <summary>
    /// Lower numbers come first. Completion is tested before the squad, so a complete mission ranks
    /// at -2 even while a squad is still on it, behind running (-4) and forced (-3) ones.
    /// </summary>
    private int GetOrder(MissionInstanceV2 mission) => ReferenceEquals(mission, Wanted) ? -5 : mission.GetIsComplete() ? -2
        : mission.ActiveSquad is not null ? -4 : mission.Mission.IsForcedMission ? -3 : mission.Mission.LeadsTo is { IsActivated: false } ? -1
        : mission.Mission.Transform.SiblingIndex;

    /// <summary>
    /// Complete missions neither block a channel nor are dropped for it, so their rewards stay
    /// within reach.
    /// </summary>
    private static bool IsChannelTaken(List<MissionInstanceV2> missions, int index)
    {
        if (missions[index] is not { Mission.Channel: { Length: > 0 } channel } mission || mission.GetIsComplete())
            return false;
        for (var i = 0; i < index; i++)
            if (missions[i].Mission.Channel == channel && !missions[i].GetIsComplete())
                return true;
        return false;
    }

    private bool Includes([NotNullWhen(true)] MissionInstanceV2? instance, Modes mode)
    {
        if (instance is not { IsValid: true, Mission: { IsHidden: false } mission })
            return false;
        // The squad selector does not use this: it also takes missions in the Area state, and asks
        // for satisfied dependencies unless the mission is complete.
        var isShown = instance.GetIsComplete() || instance.GetIsActive();
        return mode switch
        {
            Modes.AllActive => isShown,
            Modes.BaseActive => isShown && mission.IsBaseMission,
            Modes.SquadSelector => (ListsStory || !mission.IsForcedMission) && mission.IsExploreMission && (instance.GetIsComplete()
                || instance.GetHasSatisfiedDependencyTree() && (instance.GetIsActive() || instance.State == MissionInstanceV2.MissionStates.Area)),
            _ => IncludesForViewed(instance, isShown),
        };
    }

    private bool IncludesForViewed(MissionInstanceV2 instance, bool isShown)
    {
        var mission = instance.Mission;
        // In the base view without an active segment, this falls back to the squad. With neither,
        // the filter lists whatever is active or complete.
        var viewed = PlayUI is { ViewMode: UIPlay.ViewModes.Base, ActiveSegment: { } segment } ? segment : (Component?)PlayUI?.ActiveSquad;
        if (mission.IsForcedMission || viewed is null)
            return isShown;
        if (viewed is BaseSegment)
            return isShown && mission.IsBaseMission;
        // The viewed squad's own mission is listed in any state; another one must be an explore
        // mission that is shown and has a squad.
        return ReferenceEquals(instance.ActiveSquad, viewed) || mission.IsExploreMission && isShown && instance.ActiveSquad is not null;
    }
}
