using Kelmora.Gui;
using Kelmora.Missions;

namespace Kelmora.Hud;

/// <summary>Something that came down in the land, and as "Cue" how long it is still there.</summary>
public sealed class UINotificationItem_SupplyDrop : UINotificationItem
{
    protected override void OnAfterFrame()
    {
        if (Item is not MissionSupplyDrop.SupplyInstance drop)
            return;
        DynamicText.SetDynamic("Cue", drop.Timer.ToWholeSeconds(), TextExt.TimeFormat.TinySecondsPlus);
        DynamicText.Push();
    }
}
