using Kelmora.Bases;

namespace Kelmora.Units;

public partial class Squad
{
    /// <summary>The order to go into the beacon of a base.</summary>
    public sealed class TaskReturnToBase(BaseSegment segment) : Task, ITaskResolver
    {
        private Task? _garrisonTask;

        public BaseSegment Segment { get; set; } = segment;

        public Task? ResolveTask(MonoEntity source)
        {
            if (_garrisonTask is null && Segment.Activators is [var activator, ..])
            {
                _garrisonTask = activator.CreateGarrisonTask();
                _garrisonTask.Silent = true;
            }
            return _garrisonTask;
        }

        /// <summary>Cancelling this order also stops the walk to the beacon.</summary>
        public override void SetState(States state)
        {
            base.SetState(state);
            _garrisonTask?.SetState(state);
        }
    }
}
