using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Units;

// A squad that is hurt while the player looks at a base falls back.
public partial class Squad
{
    private const float YardRadius = 6;

    // How far the squad falls back at most, in metres, so that the way back to its task stays short.
    private const float Retreat = 45;

    /// <summary>Seconds in which the soldiers are invulnerable as they fall back.</summary>
    private const float HeadStart = 8;

    private TimedEvent _ordered;
    private bool _hasFallenBack;

    /// <summary>
    /// True when the squad was hurt while the player did not lead it, has fallen back, and has had no order since. False once its mission
    /// is done.
    /// </summary>
    public bool HasFallenBack => _hasFallenBack && Mission is not { State: >= MissionInstanceV2.MissionStates.TasksComplete };

    /// <summary>
    /// Sends a hurt squad back while the player looks at a base. A squad that sits in a vehicle, works, or has got an order since the
    /// wound is left alone. The retreat is such an order, too.
    /// </summary>
    private void FallBackIfHurt()
    {
        var isOnlyWalking = _tasks is [] or [TaskMove or TaskTwinStick, ..] || _tasks[0] is TaskMission mission && mission.GetIsMovingToMission();
        if (Vehicle is not null || !isOnlyWalking
            || Game.Instance?.PlayUI is not { } hud || hud.GetActiveStableComponent() is not BaseSegment || FindBeaten() is not { } beaten
            || World?.BaseSegmentSystem is not { } segments || segments.GetNearestSegment(Position) is not { } home)
            return;
        if (!_hasFallenBack)
            hud.ShowNotice(beaten.Trouble, "The squad falls back.", null);
        AppendTask(new TaskMove(FindRetreat(segments, home.Position)), cancelExisting: true, playEffects: false);
        _hasFallenBack = true;
        foreach (var soldier in _soldiers)
            if (!soldier.IsDead)
                soldier.SetTimedInvulnerability(HeadStart);
    }

    private ESoldier? FindBeaten()
    {
        foreach (var soldier in _soldiers)
            if (soldier.HitPoints * 2 <= soldier.MaxHitPoints && soldier.GetTimeSinceTookDamage() < _ordered.TimeSinceEvent
                && soldier.StandingInSegment is not { IsPowered: true })
                return soldier;
        return null;
    }

    /// <summary>
    /// Where the squad falls back to: toward a lit base, at most as far as its yard, where the player finds the soldiers.
    /// </summary>
    internal Vector3 FindRetreat(BaseSegmentSystem segments, Vector3 home)
    {
        var yard = home + ((Position - home) with { Y = 0 }).Unit() * YardRadius;
        var goal = World!.SampleNavPosition(yard, out var hit, YardRadius) ? hit.position : home;
        var way = new List<Vector3>();
        segments.FindWay(Position, goal, way);
        var left = Retreat;
        for (var i = 1; i < way.Count && left > 0; i++)
        {
            var step = Vector3.Distance(way[i - 1], way[i]);
            goal = step > left ? Vector3.Lerp(way[i - 1], way[i], left / step) : way[i];
            left -= step;
        }
        return goal;
    }
}
