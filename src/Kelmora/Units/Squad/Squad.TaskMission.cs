/*
 * Turns a squad's mission order into a concrete order for each unit that asks. ResolveTask prefers
 * an order that the mission offers, falls back to a walk while the mission is in its Area state,
 * and otherwise yields null. The walk and its destination are made on first need and shared by the
 * units, so cancelling the walk stops it for them all.
 */
using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Units;

public partial class Squad
{
    /// <summary>The order to do what a mission asks: walk to where it begins, then carry out what it offers.</summary>
    public sealed class TaskMission(Squad squad, MissionInstanceV2 mission) : Task, ITaskResolver
    {
        private const float SnapRange = 10;

        private readonly TimedEvent<MissionInstanceV2> _mission = new(mission);
        private TaskMove? _moveTask;
        private Vector3 _missionLocation;

        public Squad Squad { get; } = squad;
        public MissionInstanceV2 Mission => _mission.Value!;

        /// <summary>The base to which the squad returns afterwards.</summary>
        public BaseSegment? ReturnSegment { get; set; }

        public float Priority { get; set; } = 1;

        public void SetPriority(float priority) => Priority = priority;

        public bool GetIsTasked() => Squad.Tasks is [var first, ..] && ReferenceEquals(first, this);
        public bool GetIsComplete() => Mission.GetIsComplete();
        public bool GetIsMovingToMission() => Mission.State == MissionInstanceV2.MissionStates.Area;
        public bool GetIsManualMode() => Mission.GetTaskOverrides().Count == 0;

        public Task? ResolveTask(MonoEntity source)
        {
            if (GetTaskOverride(source) is { } offered)
            {
                // An offer can come while the squad is still on its way; the walk is then skipped,
                // so the mission is activated here.
                if (GetIsMovingToMission())
                    Mission.ForceActivateMission();
                return offered;
            }
            if (GetIsMovingToMission())
                return GetMoveTask();
            _moveTask?.Cancel();
            return null;
        }

        /// <summary>The latest of the orders that the mission offers the unit; null for none.</summary>
        public Task? GetTaskOverride(MonoEntity source)
        {
            if (!Mission.Mission.AutoAIRun)
                return null;
            var tasks = Mission.GetTaskOverrides();
            // Searched from the end, and zero still counts: with scores 1, 0 and -1 the second
            // order is returned.
            for (var i = tasks.Count - 1; i >= 0; i--)
                if (tasks[i].GetTaskScore(source) >= 0)
                    return tasks[i];
            return null;
        }

        public TaskMove GetMoveTask()
        {
            _moveTask ??= new TaskMove(GetDestinationLocation(), isTerrain: true) { EnableCameraOffset = false, Silent = true };
            // ResolveTask or SetState may have cancelled this same walk earlier.
            _moveTask.Uncancel();
            return _moveTask;
        }

        public Vector3 GetDestinationLocation()
        {
            // Zero means not yet worked out. Any other place is kept, even if the mission's
            // estimate changes later.
            if (!_missionLocation.IsNear(default))
                return _missionLocation;
            var place = Mission.GetPositionEstimate();
            return _missionLocation = Squad.World?.SnapToGround(place, SnapRange) ?? place;
        }

        /// <summary>Makes this the squad's only order.</summary>
        public void ForceResumeTask() => Squad.SetOut(this);

        public override void SetState(States state)
        {
            base.SetState(state);
            if (state == States.Cancelled)
                _moveTask?.Cancel();
        }
    }
}
