using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>Something that came down in the land, and as "Cue" how long it is still there.</summary>
public sealed class UINotificationItem_SupplyDrop : UINotificationItem
{
    /// <summary>The map shows where it lies, and sends the squad.</summary>
    public override void SelectItem()
    {
        if (Item is MissionSupplyDrop.SupplyInstance { ActiveSquad: null } drop)
            PlayUI?.ShowMissions(drop);
        else
            base.SelectItem();
    }

    protected override void OnAfterFrame()
    {
        if (Item is not MissionSupplyDrop.SupplyInstance drop)
            return;
        DynamicText.SetDynamic("Cue", drop.Timer.ToWholeUnits(), TextExt.TimeFormat.TinySecondsPlus);
        DynamicText.Push();
    }
}
