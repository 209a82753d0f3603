using Kelmora.Hud;
using Kelmora.Missions;

namespace Kelmora.Units;

public partial class Squad
{
    /// <summary>
    /// The order to walk to what a mission points at, also when that changes on the way. What has to be done there is left to the player.
    /// </summary>
    private sealed class TaskApproach : TaskMove
    {
        private const float SnapRange = 10;
        private const float Moved = 1;
        private const float AtThing = 1.5f;
        private const float Nearby = 3;

        // As a share of the distance at which the hero can shoot, so that he also reaches sleepers behind the nearest one.
        private const float AtTarget = 2 / 3f;

        private Vector3 _place;
        private Vector3 _goal;
        private bool _isWaiting;

        /// <param name="place">Where the squad goes until the mission points at something.</param>
        public TaskApproach(MissionInstanceV2 mission, Vector3 place) : base(place)
        {
            Mission = mission;
            _place = place;
            StopRange = AtThing;
        }

        public MissionInstanceV2 Mission { get; }

        /// <summary>The place to which a squad on foot is shown a way; null when the mission marks its own goal.</summary>
        public Vector3? Way => Mission.FindGoal() is null ? _place : null;

        /// <summary>Ends the walk once the mission is done, but not while a character still explains the mission.</summary>
        public override float GetTaskScore(MonoEntity? source) =>
            Mission.State is MissionInstanceV2.MissionStates.None or >= MissionInstanceV2.MissionStates.TasksComplete ? -1
            : State == States.Ready && IsStillTold(Mission) ? 1 : base.GetTaskScore(source);

        public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
        {
            // A mission points at nothing while a person speaks. The squad then keeps to the place that was pointed at last, and near it awaits
            // the sleepers who rise after those words. Only a new order leads to them.
            var marked = Mission.FindGoal();
            _isWaiting = marked is null || _isWaiting && Mission.CountSleepersLeft() > 0;
            if (!_isWaiting)
                _place = marked!.Value;
            else if (marked is not null)
                StopRange = MathF.Max(StopRange, Nearby);
            var goal = _place;
            if (Vector3.DistanceSquared(goal, _goal) > Moved * Moved)
            {
                _goal = goal;
                // Sleepers that burst hurt the soldiers beside them, and a soldier at a target hides it.
                StopRange = Mission.IsGoalShotAt && source.World?.Squad?.Leader is { } hero ? hero.AttackRange * AtTarget : AtThing;
                goal = source.World?.Squad?.FindEndOfWay(goal, source.Position) ?? goal;
                SetLocation(source.World?.SnapToGround(goal, SnapRange) ?? goal);
            }
            base.UpdateTarget(source, ref target);
        }

        /// <summary>Tells the player on arrival that the rest is left to him, if he looks at the squad.</summary>
        public override void RegisterSource(MonoEntity source, bool enable)
        {
            base.RegisterSource(source, enable);
            if (!enable && GetTaskScore(source) <= 0 && State == States.Ready && ReferenceEquals(source, source.World?.Squad?.Leader)
                && UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Explore })
                source.World?.Squad?.TellIfThere(Mission);
        }
    }
}
