using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Plays a sound now and then at a thing that the player has to look for, until it was found.</summary>
internal sealed class MissionCall : Component
{
    public required string Sound;
    public float Shortest, Longest, Far;

    public bool IsHeard => IsLive && Get<ActivatableEntity>() is not { IsActivated: true };
}
