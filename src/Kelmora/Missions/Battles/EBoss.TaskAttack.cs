using Kelmora.Mathematics;
using Kelmora.Units;

namespace Kelmora.Missions;

public partial class EBoss
{
    /// <summary>The order to come by the path, and then to strike the front of the target.</summary>
    public sealed class TaskAttack(SplineBase? path, GenericTarget target) : Task
    {
        private const float FrontDistance = 1.5f;
        private const float SnapRange = 5;
        private const float Reach = 1;
        private const float DegreesPerSecond = 300;

        private TaskFollowSpline? _splineFollow = path is null ? null : new(path);

        public GenericTarget Target { get; } = target;

        public override void UpdateTarget(MonoEntity source, ref TaskTarget target)
        {
            if (_splineFollow is not null)
            {
                _splineFollow.UpdateTarget(source, ref target);
                if (_splineFollow.GetTaskScore(source) <= 0)
                    _splineFollow = null;
                return;
            }
            if (Target.TryGetWorldPosition() is not { } goal)
                return;
            var place = goal;
            if (Target.Component is MonoEntity and IEntityBounds)
            {
                place += ((MonoEntity)Target.Component).Transform.Forward * FrontDistance;
                if (source.World?.SampleNavPosition(place, out var hit, SnapRange) == true)
                    place = hit.position;
            }
            target.SetLocation(place);
            if (Ground.DistanceSqr(source.Position, place) > Reach * Reach)
                return;
            MonoEntity.RotateToFace(source.Transform, Turn.Look((goal - source.Position) with { Y = 0 }), DegreesPerSecond * Clock.FrameTime);
            target.SetTarget(Target);
        }
    }
}
