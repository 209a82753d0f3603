using Kelmora.Engine.Collision;
using Kelmora.Foundation;
using Kelmora.Input;

namespace Kelmora.Bases;

// How the player fuses a turret: he drags it to an equal one, or to a free slot.
public partial class ETurret
{
    /// <summary>Whether this turret and another one make a better one.</summary>
    public bool CanFuseWith(MonoEntity? other)
    {
        if (!IsLike(other) || Type is not { } type)
            return false;
        if (_selfLevel + 1 < type.LevelCount)
            return true;
        return type.NextUpgrade is { } next && (Segment is not { } segment || segment.Level >= (next.Type?.RequiredSegmentLevel ?? 0));
    }

    /// <summary>Whether another turret has the same kind and level, even if the base can't fuse the two.</summary>
    public bool IsLike(MonoEntity? other) => other is ETurret { IsRegistered: true } turret && !ReferenceEquals(turret, this) && turret.IsAlive()
        && ReferenceEquals(turret.Template, Template) && turret._selfLevel == _selfLevel;

    /// <summary>
    /// Fuses this turret into an equal one that it was dropped on. When that can't be done, the player is told why.
    /// </summary>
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
        IsRegistered && (Segment is null || Game.Instance is not { PlayUI: { } hud } || hud.GetIsViewing(Segment));

    public override void NotifyBeingDragged(UXEntityDragInteraction interaction, Performance performance, bool enable)
    {
        if (enable && IsRegistered)
            Type?.Sound_Pickup.Begin().SetPosition(Position).Play();
        else if (!enable && IsRegistered && interaction.GetInstanceData(performance) is { } drag)
            AnswerHand(drag);
        base.NotifyBeingDragged(interaction, performance, enable);
    }

    public EntityFilter GetInteractableFilter() => EntityFilter_Turret.Require(InteractionMask, this);

    /// <summary>Finds equal turrets, and the slots that accept the turret.</summary>
    public sealed class EntityFilter_Turret : EntityFilter
    {
        // The longest distance from the top of a building to the ground that is seen behind it, even over the edge of a hill.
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
                // A slot on an unfinished building is not registered in the world yet.
                else if ((entity is ESlottable { Slot: { } held } ? held : entity) is ESlotBase { IsRegistered: true } slot
                    && (ReferenceEquals(slot, Source.Slot) || (!slot.IsCapped && slot.AcceptsEntity(Source))))
                {
                    entities.Add(slot);
                }
            }
            Array.Clear(Found, 0, count);
        }

        /// <summary>Prefers an equal turret to the slot beside it.</summary>
        public override float ModifyScore(MonoEntity entity, float score) =>
            Source?.IsLike(entity) == true ? score / 2 : base.ModifyScore(entity, score);

        /// <summary>
        /// The squared distance of a ray to an entity. A turret can be hit anywhere from its foot to its muzzle, and an entity on top of a
        /// building anywhere from there down to the ground.
        /// </summary>
        protected override float GetDistanceSqr(Ray ray, MonoEntity entity) => ray.DistanceSqrTo(
            (((entity as ESlottable)?.Slot ?? entity).Container as EBuildingWithSlot)?.Position ?? entity.Position,
            (entity as ETurret)?.GetAimPivot().Position ?? entity.Position);

        /// <summary>Searches farther, because a pointer on top of a high building lies over the ground behind it.</summary>
        protected override float GetSearchRange(float maxRange) => base.GetSearchRange(maxRange) + FarthestBehind;

        public override void Dispose()
        {
            Source = null;
            base.Dispose();
        }
    }
}
