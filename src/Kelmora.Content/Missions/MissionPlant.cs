using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Lets a plant be there while its mission is open, and as long as nobody weeded it.</summary>
internal sealed class MissionPlant(EBloomSporePlant plant) : IStageProp
{
    private readonly float _reach = plant.TriggerRadius;

    public void SetOpen(bool isOpen)
    {
        plant.SceneObject.Active = isOpen && !plant.IsActivated;
        // Nobody is sprayed by what he can't see.
        plant.TriggerRadius = isOpen ? _reach : 0;
    }
}
