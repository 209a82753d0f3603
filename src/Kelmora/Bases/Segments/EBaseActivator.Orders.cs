using Kelmora.Hud;
using Kelmora.Units;

namespace Kelmora.Bases;

// What soldiers can be told to do at a beacon.
public partial class EBaseActivator : ICustomInteractionTask
{
    /// <summary>Sends the squad to raise it, or to mend it. Who looks at the base, and not at the squad, wants to open it.</summary>
    public bool AttemptBeginInteraction()
    {
        if (Game.Instance is { PlayUI.ViewMode: UIPlay.ViewModes.Base } || Play?.Squad is not { } squad || !EnablePlayerActivation
            || !Construction.RequiresConstruction)
            return false;
        squad.Order(CreateRepairTask());
        return true;
    }

    public Units.Task CreateRepairTask() => new TaskRepair(Construction) { ThenGarrison = true };

    /// <summary>The order to go inside.</summary>
    public Units.Task CreateGarrisonTask() => new TaskGarrison(this);
}
