/*
 * Holds the state of one shot, whose end is worked out from the clock instead of being counted
 * down, so changing BeginTime or Duration takes effect at once.
 */
namespace Kelmora.Units;

partial class ShootEffect
{
    /// <summary>One shot on its way.</summary>
    public class Instance
    {
        public GenericTarget.TargetTypes DamageMask = GenericTarget.TargetTypes.All;
        public IShootHitIntercept? HitIntercept;
        public float BeginTime;
        public float Duration;
        public Vector3 InitialSource;
        public Vector3 InitialTarget;
        public Vector3 CurrentTarget;
        public Quaternion InitialFacing;

        public float EndTime => BeginTime + Duration;
        public bool IsComplete => Clock.Time >= EndTime;

        public void InitialiseSource(in MuzzlePose source)
        {
            InitialSource = source.Position;
            InitialFacing = source.Rotation;
        }

        public void InitialiseTiming(float beginTime, float duration)
        {
            BeginTime = beginTime;
            Duration = duration;
        }

        /// <summary>
        /// Both start equal; CurrentTarget may be moved later while InitialTarget keeps the first
        /// aim.
        /// </summary>
        public void InitialiseTarget(Vector3 target) => InitialTarget = CurrentTarget = target;
    }
}
