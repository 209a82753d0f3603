using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Shows a plant while its mission is open, until it was destroyed.</summary>
internal sealed class MissionPlant(EBloomSporePlant plant) : IStageProp
{
    private readonly float _reach = plant.TriggerRadius;

    public void SetOpen(bool isOpen)
    {
        plant.SceneObject.Active = isOpen && !plant.IsActivated;
        // A plant that isn't visible must not spray.
        plant.TriggerRadius = isOpen ? _reach : 0;
    }
}
