using Kelmora.Rendering;

namespace Kelmora.Input;

public partial class UXEntityDragInteraction
{
    /// <summary>One drag.</summary>
    public sealed class Instance(UXEntityDragInteraction owner, Performance performance, UXGameInteractionDispatcher.Instance gameInstance)
    {
        private static readonly Color32 TargetHighlight = new(128, 102, 0, 0);
        private static readonly Color32 NoHighlight = new(0, 0, 0, 0);

        public Performance Performance { get; } = performance;
        public UXGameInteractionDispatcher.Instance GameInstance { get; } = gameInstance;

        /// <summary>What is carried.</summary>
        public Component? Entity => GameInstance.Entity;

        /// <summary>What it could be put on, around where it was picked up.</summary>
        public List<MonoEntity> AllInteractables { get; } = [];

        /// <summary>What the drag points at now: a thing of the world, or a control that takes drops.</summary>
        public Component? Target { get; private set; }

        /// <summary>Broken off, or taken by a control.</summary>
        public bool IsCanceled { get; set; }

        /// <summary>Free for those who take part.</summary>
        public object? UserData { get; set; }

        /// <summary>The speed of the pointer, in pixels a second: quick to rise, slow to fall.</summary>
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
