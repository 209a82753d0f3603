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
        private Vector3 _goal;

        public TaskApproach(MissionInstanceV2 mission) : base(mission.Position) => (_mission, StopRange) = (mission, 1.5f);

        public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
        {
            if (_mission.FindGoal() is { } goal && Vector3.DistanceSquared(goal, _goal) > Moved * Moved)
            {
                _goal = goal;
                SetLocation(source.World?.SampleNavPosition(goal, out var hit, SnapRange) == true ? hit.position : goal);
            }
            base.UpdateTarget(source, ref target);
        }
    }
}
