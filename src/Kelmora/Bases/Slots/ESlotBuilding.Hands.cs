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

    /// <summary>The building rather than its slot.</summary>
    public Component? ResolveSelectable(Performance? performance) => BoundItem ?? (Component)this;

    /// <summary>Only for who looks at the base: whoever walks across it wants nothing of its places.</summary>
    public string? Refusal => HasBoundItem || !IsInView ? null
        : !GetIsAvailable() ? $"This place opens at level {RequiredBaseLevel + 1}."
        : Buildables.Length == 0 ? "Room for a turret: buy one, or open a crate." : null;

    private bool IsInView => HomeSegment is { IsPowered: true } segment && Game.Instance is { PlayUI: { } hud } && hud.GetIsViewing(segment);

    /// <summary>A closed one offers the way to the next level. Nobody needs a window across a fight.</summary>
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
