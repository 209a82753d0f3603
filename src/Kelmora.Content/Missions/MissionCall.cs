namespace Kelmora.Content.Missions;

/// <summary>What can be heard of something that a mission has people look for.</summary>
internal sealed class MissionCall : Component
{
    public required string Sound;
    public float Shortest, Longest, Far;
}
