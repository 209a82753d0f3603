using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Things of a mission that are counted together. The counter is shown while the squad is on the mission, until all are found.</summary>
internal sealed class MissionCounter(MissionV2 mission) : ActivatableDisplayCollection
{
    public override bool GetIsDisplaying() => !IsComplete && Game.Instance?.Play.Squad?.Mission?.Mission == mission;
}
