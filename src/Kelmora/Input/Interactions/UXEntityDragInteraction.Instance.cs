using Kelmora.Rendering;

namespace Kelmora.Input;

public partial class UXEntityDragInteraction
{
    /// <summary>A drag that is going on.</summary>
    public sealed class Instance(UXEntityDragInteraction owner, Performance performance, UXGameInteractionDispatcher.Instance gameInstance)
    {
        private static readonly Color32 TargetHighlight = new(128, 102, 0, 0);
        private static readonly Color32 NoHighlight = new(0, 0, 0, 0);

        public Performance Performance { get; } = performance;
        public UXGameInteractionDispatcher.Instance GameInstance { get; } = gameInstance;

        /// <summary>The thing that is carried.</summary>
        public Component? Entity => GameInstance.Entity;

        /// <summary>The things near the place of the pick-up on which it could be dropped.</summary>
        public List<MonoEntity> AllInteractables { get; } = [];

        /// <summary>The thing of the world, or the control, on which it would be dropped now; null for none.</summary>
        public Component? Target { get; private set; }

        /// <summary>True when the drag was cancelled, or when a control has dealt with the drop.</summary>
        public bool IsCanceled { get; set; }

        /// <summary>Data that the carried thing or its target can keep during the drag.</summary>
        public object? UserData { get; set; }

        /// <summary>
        /// The smoothed speed of the pointer, in pixels per second. It rises at once, and falls slowly.
        /// </summary>
        public Vector2 Velocity { get; private set; }

        public void SetTarget(Component? target)
        {
            if (ReferenceEquals(target, Target))
                return;
            if (Target is MonoEntity old)
                RegisterTarget(old, false);
            Target = target;
            if (target is MonoEntity entity)
                RegisterTarget(entity, true);
        }

        internal void Feel(Performance performance)
        {
            if (Clock.FrameTime <= 0)
                return;
            var speed = (performance.PositionPrevious - performance.PositionCurrent) / Clock.FrameTime;
            var weight = speed.LengthSquared() > Velocity.LengthSquared() ? 1 : Scalar.Clamp01(1 - MathF.Pow(KeptSpeed, Clock.FrameTime));
            Velocity += (speed - Velocity) * weight;
        }

        private void RegisterTarget(MonoEntity entity, bool enable)
        {
            (Entity as IEntityInteractor)?.NotifyAimedAt(entity, enable);
            if (!entity.IsAlive())
                return;
            entity.SetHighlight(enable ? TargetHighlight : NoHighlight);
            if (AllInteractables.Contains(entity))
                owner.World?.MonoEffects?.SetEntityPulsing(entity, enable ? PulseModes.Selected : PulseModes.Available);
        }
    }
}
