using Kelmora.Hud;
using Kelmora.Units;

namespace Kelmora.Bases;

// The orders for soldiers at a beacon.
public partial class EBaseActivator : ICustomInteractionTask
{
    /// <summary>
    /// Sends the squad to build or repair the beacon. False when the player views the base, because a click then opens its panel.
    /// </summary>
    public bool AttemptBeginInteraction()
    {
        if (Game.Instance is { PlayUI.ViewMode: UIPlay.ViewModes.Base } || Play?.Squad is not { } squad
            || !EnablePlayerActivation && Segment is not { IsPowered: true } || !Construction.RequiresConstruction)
            return false;
        squad.Order(CreateRepairTask());
        return true;
    }

    public Units.Task CreateRepairTask() => new TaskRepair(Construction) { ThenGarrison = true };

    /// <summary>The order to go inside the beacon.</summary>
    public Units.Task CreateGarrisonTask() => new TaskGarrison(this);
}
