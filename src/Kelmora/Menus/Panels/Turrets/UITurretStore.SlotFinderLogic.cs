using Kelmora.Bases;
using Kelmora.Units;

namespace Kelmora.Menus;

public partial class UITurretStore
{
    /// <summary>Finds a slot for a new turret: a free one, or the one with the weakest turret.</summary>
    public sealed class SlotFinderLogic : IEntityFilter
    {
        private const int EmptyScore = -2;
        private const int OtherScore = -1;

        private ETurret? _item;
        private ECrate? _crate;

        /// <summary>A random free slot that accepts the turret and its crate.</summary>
        public ESlotBase? FindBestSlot(IReadOnlyList<ESlotBase> slots, ETurret? turret, ECrate? crateTemplate)
        {
            _item = turret;
            _crate = crateTemplate;
            return turret is null ? null : MonoEntityFilter.FindRandom(slots, this);
        }

        /// <summary>
        /// The slot with the weakest turret, or an empty one. Slots with a closed crate are left out, because the crate may hold
        /// a better turret.
        /// </summary>
        public ESlotBase? FindLeastImportantSlot(IReadOnlyList<ESlotBase> slots, ETurret? turret, ECrate? crateTemplate = null)
        {
            _item = turret;
            _crate = crateTemplate;
            var (best, bestScore) = (default(ESlotBase), int.MaxValue);
            for (var i = 0; i < slots.Count; i++)
                if (Accepts(slots[i]) && slots[i].BoundItem is not (ECrate or EBuildingConstruction { Instance: ECrate })
                    && ComputeScore(slots[i].BoundItem) is var score && score < bestScore)
                    (best, bestScore) = (slots[i], score);
            return best;
        }

        public static int ComputeScore(MonoEntity? entity) => entity switch
        {
            null => EmptyScore,
            ETurret turret => turret.GlobalLevel,
            _ => OtherScore,
        };

        public bool ApplyFilter(GenericTarget target) => target.Component is ESlotBase slot && IsValidTarget(slot);

        public bool IsValidTarget(ESlotBase slot) => !slot.IsCapped && Accepts(slot);

        private bool Accepts(ESlotBase slot) => (_item is null || slot.AcceptsEntity(_item)) && (_crate is null || slot.AcceptsEntity(_crate));
    }
}
