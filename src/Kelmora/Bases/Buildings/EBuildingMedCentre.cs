/*
 * Multiplies the heal interval of its base by the factor of its level, through a modification
 * registered with the store of the base. UpdateBuildingState adds or withdraws that modification
 * with the power, while SetLevel only marks the store dirty. SetContainer keeps the registry of
 * such buildings in step when a registered building moves.
 */
using System.Globalization;
using Kelmora.Gui;
using Kelmora.Store;

namespace Kelmora.Bases;

/// <summary>A building that lets the soldiers of its base recover sooner, and can send a drone for a wounded one.</summary>
public partial class EBuildingMedCentre : EBuildingLevelable<EBuildingMedCentre.LevelState>, IModificationSustained, IEntityWithDynamicText
{
    /// <summary>
    /// The store that holds the modification now; null while there is none.
    /// </summary>
    private StoreContext? _upgraded;

    public record struct LevelState(float HealIntervalFactor);

    public float GetHealIntervalFactor() => Levelable.GetState().HealIntervalFactor;

    public void PushDynamicText(DynamicText text)
    {
        var stats = $"Recovery time {Sooner(Level)}";
        if (HasNextLevel)
            stats += $"<color=#8af>   >   <b>{Sooner(Level + 1)}</b></color>";
        text.SetDynamic("Stats", stats);

        // Shows the factor as a change from 1, so 0.8 reads -20% and 1 reads +0%.
        string Sooner(int level) => string.Create(CultureInfo.InvariantCulture, $"{Levelable.GetState(level).HealIntervalFactor - 1:+0%;-0%}");
    }

    /// <summary>Shortens the recovery of the base's soldiers while the building has power.</summary>
    public override void UpdateBuildingState()
    {
        base.UpdateBuildingState();
        RegisterUpgrades(IsPowered);
    }

    public override void SetContainer(IEntityContainer? container)
    {
        if (ReferenceEquals(container, Container))
            return;
        if (IsRegistered)
            Play?.PlayRegistry?.MedCentres.RegisterEntity(this, false);
        base.SetContainer(container);
        if (IsRegistered)
            Play?.PlayRegistry?.MedCentres.RegisterEntity(this, true);
    }

    public bool Verify(StoreContext context) => context is StoreContext_BaseSegment;

    public bool Apply(StoreContext context)
    {
        if (context is not StoreContext_BaseSegment store)
            return false;
        // Factors multiply, so two buildings at 0.8 give 0.64.
        store.GetMutatableState().HealIntervalFactor *= GetHealIntervalFactor();
        return true;
    }

    protected override void SetLevel(int level)
    {
        base.SetLevel(level);
        _upgraded?.MarkStateDirty();
    }

    protected override void OnDestroy()
    {
        _rescueLogic?.Dispose();
        RegisterUpgrades(false);
    }

    private void RegisterUpgrades(bool enable)
    {
        // Without power the wanted store is null, so one comparison covers switching on, switching
        // off and changing base, and a repeated call does nothing.
        var store = enable ? Segment?.StoreContext : null;
        if (ReferenceEquals(store, _upgraded))
            return;
        var left = _upgraded;
        _upgraded = store;
        // The earlier store may be null or already destroyed, and is then skipped.
        if (left.IsAlive())
            left.RegisterSustainedModification(this, false);
        store?.RegisterSustainedModification(this, true);
    }
}
