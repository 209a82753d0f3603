using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>What can be heard of something that a mission has people look for, until they found it.</summary>
internal sealed class MissionCall : Component
{
    public required string Sound;
    public float Shortest, Longest, Far;

    public bool IsHeard => IsLive && Get<ActivatableEntity>() is not { IsActivated: true };
}
