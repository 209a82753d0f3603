using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Units;

public partial class Squad
{
    /// <summary>Walk to what a mission points at, also when that changes on the way. What is to be done there is left to the player.</summary>
    private sealed class TaskApproach : TaskMove
    {
        private const float SnapRange = 10;
        private const float Moved = 1;

        private readonly MissionInstanceV2 _mission;
        private readonly Vector3 _place;
        private Vector3 _goal;

        /// <param name="place">Where they go while the mission points at nothing.</param>
        public TaskApproach(MissionInstanceV2 mission, Vector3 place) : base(place) => (_mission, _place, StopRange) = (mission, place, 1.5f);

        /// <summary>Where they go while the mission has no mark of its own to show. Who drives sees all of the way, and at once.</summary>
        public Vector3? GetWay(bool isDriving) => isDriving || _mission.FindGoal() is null ? _place : null;

        /// <summary>Nobody marches on for what was done meanwhile, nor back during the last words.</summary>
        public override float GetTaskScore(MonoEntity? source) =>
            _mission.State is MissionInstanceV2.MissionStates.None or >= MissionInstanceV2.MissionStates.TasksComplete ? -1
            : State == States.Ready && IsStillTold(_mission) ? 1 : base.GetTaskScore(source);

        public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
        {
            var goal = _mission.FindGoal() ?? _place;
            if (Vector3.DistanceSquared(goal, _goal) > Moved * Moved)
            {
                _goal = goal;
                goal = source.World?.Squad?.FindEndOfWay(goal, source.Position) ?? goal;
                SetLocation(source.World?.SnapToGround(goal, SnapRange) ?? goal);
            }
            base.UpdateTarget(source, ref target);
        }

        /// <summary>Who watches them arrive hears that the rest is his.</summary>
        public override void RegisterSource(MonoEntity source, bool enable)
        {
            base.RegisterSource(source, enable);
            if (!enable && GetTaskScore(source) <= 0 && State == States.Ready && ReferenceEquals(source, source.World?.Squad?.Leader)
                && UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Explore })
                source.World?.Squad?.TellIfThere(_mission);
        }
    }
}
