using Kelmora.Units;

namespace Kelmora.Bases;

public partial class EFactory
{
    /// <summary>Scores slots: the nearest free one that accepts the entity is the best.</summary>
    public sealed class TurretSlotScore : IEntityScorer
    {
        private const float Most = 10_000_000;

        private static readonly RunValue<TurretSlotScore> Shared = new(static () => new());

        public Vector3 From;
        public MonoEntity? SlottableTemplate;
        public ESlotBase? IgnoreSlot;

        /// <summary>The power level to check the slot with; -1 for the level of the slot's base.</summary>
        public int PowerLevelOverride;

        public static TurretSlotScore Require(Vector3 from, MonoEntity? template, ESlotBase? ignore, int powerLevel)
        {
            var scorer = Shared.Value;
            scorer.From = from;
            scorer.SlottableTemplate = template;
            scorer.IgnoreSlot = ignore;
            scorer.PowerLevelOverride = powerLevel;
            return scorer;
        }

        public float ComputeScore(GenericTarget target)
        {
            if (target.Component is not ESlotBase { IsCapped: false } slot || ReferenceEquals(slot, IgnoreSlot))
                return -1;
            if (SlottableTemplate is not null && !slot.AcceptsEntity(new(SlottableTemplate, PowerLevelOverride)))
                return -1;
            return Most - Vector3.DistanceSquared(From, slot.Position);
        }
    }
}
