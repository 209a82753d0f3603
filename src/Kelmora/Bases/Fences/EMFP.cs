using Kelmora.Input;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>One unit of a currency, which is carried into a slot for that currency.</summary>
public class EMFP : ESlottable, IEntityInteractor
{
    private static readonly List<ResourceSet> EnergyResList = [new(Currency, 1)];

    public int InteractableMask;

    /// <summary>The currency that one unit counts for; null, because none is defined yet.</summary>
    public static Currency? Currency => null;

    public EntityFilter GetInteractableFilter() => new EntityFilter_Slot<ESlotResource>(InteractableMask);

    public double GetAmount(Currency? currency) => ReferenceEquals(currency, Currency) ? 1 : 0;
    public IReadOnlyList<ResourceSet> GetResources() => EnergyResList;
}
