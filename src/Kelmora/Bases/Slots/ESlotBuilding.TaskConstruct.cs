using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Bases;

public partial class ESlotBuilding
{
    /// <summary>
    /// Sends a soldier to the slot to begin a building there. Used in bases that have no power to begin it themselves.
    /// </summary>
    public sealed class TaskConstruct : TaskInteract
    {
        private const float Reach = 1;

        public TaskConstruct(ESlotBuilding slot, EBuilding itemToBuild) : base(null)
        {
            Slot = slot;
            ItemToBuild = itemToBuild;
            SetLocation(slot.Position);
        }

        public ESlotBuilding Slot { get; }
        public EBuilding ItemToBuild { get; }

        public override float GetTaskScore(MonoEntity? source) => Slot.IsAlive() && !Slot.HasBoundItem ? base.GetTaskScore(source) : -1;

        /// <summary>The nearest place at the slot's edge, at the height of the soldier.</summary>
        public override Vector3 GetTargetLocation(MonoEntity? source)
        {
            if (!Slot.IsAlive())
                return default;
            if (source is null)
                return Slot.Position;
            var size = Slot.LocalBounds;
            var local = Slot.Transform.PointToLocal(source.Position);
            return Slot.Transform.PointToWorld(new Vector3(
                Math.Clamp(local.X, -size.Width / 2, size.Width / 2), local.Y, Math.Clamp(local.Z, -size.Height / 2, size.Height / 2)));
        }

        public override bool GetIsInRange(MonoEntity source) =>
            Vector2.Distance(source.Position.XZ(), GetTargetLocation(source).XZ()) < Reach;

        public override void PerformInteraction(MonoEntity source, ref TaskTarget target)
        {
            // The order ends even when building fails, so that no other soldier pays a second time.
            Cancel();
            var limit = Slot.GetLimitingResource(ItemToBuild);
            if (limit.IsNone)
                Slot.AttemptBuild(ItemToBuild);
            else if (Game.Instance is { PlayUI: { } hud })
                hud.ShowInsufficientCost(Slot, limit);
        }
    }
}
