using Kelmora.Bases;
using Kelmora.Units;

namespace Kelmora.Menus;

public partial class UITurretStore
{
    /// <summary>Finds room for a turret that arrives: a free slot, or the one whose content counts least.</summary>
    public sealed class SlotFinderLogic : IEntityFilter
    {
        private const int EmptyScore = -2;
        private const int OtherScore = -1;

        private ETurret? _item;
        private ECrate? _crate;

        /// <summary>Any free slot that takes the turret, and the crate that brings it.</summary>
        public ESlotBase? FindBestSlot(IReadOnlyList<ESlotBase> slots, ETurret? turret, ECrate? crateTemplate)
        {
            _item = turret;
            _crate = crateTemplate;
            return turret is null ? null : MonoEntityFilter.FindRandom(slots, this);
        }

        /// <summary>The first of those that count least, full or not. A closed crate stays: nobody knows yet what it holds.</summary>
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
