using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>A supply drop on the land. The text "Cue" shows how long it will stay.</summary>
public sealed class UINotificationItem_SupplyDrop : UINotificationItem
{
    /// <summary>Shows the drop in the list on the map, where the player can send the squad.</summary>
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
