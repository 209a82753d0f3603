using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>Something that came down in the land, and as "Cue" how long it is still there.</summary>
public sealed class UINotificationItem_SupplyDrop : UINotificationItem
{
    /// <summary>The squad sets out. One that is on another errand is not called off it: the map shows where it lies.</summary>
    public override void SelectItem()
    {
        if (Item is not MissionSupplyDrop.SupplyInstance { ActiveSquad: null } drop || Play?.Squad is not { } squad)
            base.SelectItem();
        else if (squad.Mission?.GetIsComplete() == false)
            PlayUI?.ShowMissions();
        else
        {
            squad.SetMission(drop, forceChange: true);
            PlayUI?.BeginViewSquad(squad);
        }
    }

    protected override void OnAfterFrame()
    {
        if (Item is not MissionSupplyDrop.SupplyInstance drop)
            return;
        DynamicText.SetDynamic("Cue", drop.Timer.ToWholeUnits(), TextExt.TimeFormat.TinySecondsPlus);
        DynamicText.Push();
    }
}
