using Kelmora.Engine.Collision;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

// What happens to a turret in the player's hand: it looks for its equal, or for a free slot.
public partial class ETurret
{
    /// <summary>Whether two of them make a better one.</summary>
    public bool CanFuseWith(MonoEntity? other)
    {
        if (!IsLike(other) || Type is not { } type)
            return false;
        if (_selfLevel + 1 < type.LevelCount)
            return true;
        return type.NextUpgrade is { } next && (Segment is not { } segment || segment.Level >= (next.Type?.RequiredSegmentLevel ?? 0));
    }

    /// <summary>Of the same kind and level, whatever the base makes of two of them.</summary>
    public bool IsLike(MonoEntity? other) => other is ETurret turret && !ReferenceEquals(turret, this) && turret.IsAlive()
        && ReferenceEquals(turret.Template, Template) && turret._selfLevel == _selfLevel;

    /// <summary>Dropped on its equal, it is fused into that one, or the player hears why not.</summary>
    public override bool AttemptInteractWith(MonoEntity other)
    {
        if (!IsLike(other) || Play is not { } play)
            return base.AttemptInteractWith(other);
        if (play.FuseTurrets((ETurret)other, this) is null)
            return false;
        play.GameActions.BaseActionCount++;
        return true;
    }

    public override bool IsDraggable(UXEntityDragInteraction? interaction, Performance? performance) =>
        Segment is null || Game.Instance is not { PlayUI: { } hud } || hud.GetIsViewing(Segment);

    public override void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable)
    {
        if (enable && IsRegistered)
            Type?.Sound_Pickup.Begin().SetPosition(Position).Play();
        else if (!enable && IsRegistered && interaction.GetInstanceData(performance) is { } drag)
            AnswerHand(drag);
        base.NotifyBeingDragged(interaction, performance, enable);
    }

    public EntityFilter GetInteractableFilter() => EntityFilter_Turret.Require(InteractionMask, this);

    /// <summary>Its equals, and the slots that would take it.</summary>
    public sealed class EntityFilter_Turret : EntityFilter
    {
        // The longest way from the top of a building to the ground that is seen behind it, also over the edge of a hill.
        private const float FarthestBehind = 16;

        private static readonly EntityFilter_Turret Shared = new();
        private static readonly Collider?[] Found = new Collider?[64];

        public int LayerMask;
        public ETurret? Source;
        public float Radius = 3;

        public static EntityFilter_Turret Require(int layerMask, ETurret source)
        {
            Shared.LayerMask = layerMask;
            Shared.Source = source;
            return Shared;
        }

        public override void GetAllInRange(Vector3 pos, float radius, List<MonoEntity> entities)
        {
            if (Source is null)
                return;
            var count = Colliders.OverlapSphere(pos, radius, LayerMask, Found);
            for (var i = 0; i < count; i++)
            {
                if (Found[i]?.GetAbove<MonoEntity>() is not { } entity || ReferenceEquals(entity, Source))
                    continue;
                if (entity is ETurret)
                {
                    if (Source.IsLike(entity))
                        entities.Add(entity);
                }
                // One on a building that is not finished has no place in the world yet.
                else if ((entity is ESlottable { Slot: { } held } ? held : entity) is ESlotBase { IsRegistered: true } slot
                    && (ReferenceEquals(slot, Source.Slot) || (!slot.IsCapped && slot.AcceptsEntity(Source))))
                {
                    entities.Add(slot);
                }
            }
            Array.Clear(Found, 0, count);
        }

        /// <summary>An equal is meant rather than the slot beside it.</summary>
        public override float ModifyScore(MonoEntity entity, float score) =>
            Source?.IsLike(entity) == true ? score / 2 : base.ModifyScore(entity, score);

        /// <summary>What is high up on a building is meant from there down to the foot.</summary>
        protected override float GetDistanceSqr(Ray ray, MonoEntity entity) =>
            ((entity as ESlottable)?.Slot ?? entity).Container is EBuildingWithSlot house ? ray.DistanceSqrTo(house.Position, entity.Position)
                : base.GetDistanceSqr(ray, entity);

        /// <summary>While the pointer is on what is high up, the hand is over the ground behind it.</summary>
        protected override float GetSearchRange(float maxRange) => base.GetSearchRange(maxRange) + FarthestBehind;

        public override void Dispose()
        {
            Source = null;
            base.Dispose();
        }
    }
}
