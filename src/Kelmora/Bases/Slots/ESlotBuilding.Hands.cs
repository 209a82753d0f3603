using System.Threading.Tasks;
using Kelmora.Input;

namespace Kelmora.Bases;

// What a click on the slot does.
public partial class ESlotBuilding
{
    private const string NoPower = "Insufficient Power";
    private const string PowerFirst = "You must power up this base first.";

    public virtual bool IsSelectable(UXEntitySelectInteraction? select, Performance? performance) =>
        GetIsAvailable() && BoundItem is not IEntitySelectable && Buildables.Length > 0;

    /// <summary>A click selects the building in the slot; in an empty slot, the slot itself.</summary>
    public Component? ResolveSelectable(Performance? performance) => BoundItem ?? (Component)this;

    /// <summary>
    /// Why the slot can't be used. Only told while the player views the base, not while the squad walks across it.
    /// </summary>
    public string? Refusal => HasBoundItem || !IsInView ? null
        : !GetIsAvailable() ? $"This place opens at level {RequiredBaseLevel + 1}."
        : Buildables.Length == 0 ? "Room for a turret: buy one, or open a crate." : null;

    private bool IsInView => HomeSegment is { IsPowered: true } segment && Game.Instance is { PlayUI: { } hud } && hud.GetIsViewing(segment);

    /// <summary>
    /// Above 0 when a click on a closed slot tells how to open it. During a battle no window may cover the view.
    /// </summary>
    public virtual float GetTappableScore(UXGameInteractionDispatcher interaction, Performance performance) =>
        !GetIsAvailable() && IsInView && HomeSegment is { IsInBattle: false } ? 1 : -1;

    public virtual void NotifyTapped(UXEntityTapInteraction interaction, Performance performance)
    {
        if (!GetIsAvailable())
            TellPowerMissing().Forget();
    }

    private async ValueTask TellPowerMissing()
    {
        if (Game.Instance is not { PlayUI: { } hud })
            return;
        if (HomeSegment is not { } segment || !segment.GetIsReadyForBattle(filterSelected: true) || hud.DLG_ConfirmRef is null)
        {
            hud.ShowMessage(NoPower, PowerFirst);
            return;
        }
        var box = await hud.DLG_ConfirmRef;
        if (box.IsAlive() && await box.Begin(NoPower, PowerFirst, "Next") && segment.IsAlive() && segment.Activators is [var beacon, ..])
            segment.World?.Selection?.SelectEntity(beacon, append: false);
    }
}
