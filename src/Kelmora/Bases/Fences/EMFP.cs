using Kelmora.Input;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>One unit of something that is carried into a slot for it.</summary>
public class EMFP : ESlottable, IEntityInteractor
{
    private static readonly List<ResourceSet> EnergyResList = [new(Currency, 1)];

    public int InteractableMask;

    /// <summary>None as yet: it offers one unit of nothing.</summary>
    public static Currency? Currency => null;

    public EntityFilter GetInteractableFilter() => new EntityFilter_Slot<ESlotResource>(InteractableMask);

    public double GetAmount(Currency? currency) => ReferenceEquals(currency, Currency) ? 1 : 0;
    public IReadOnlyList<ResourceSet> GetResources() => EnergyResList;
}
