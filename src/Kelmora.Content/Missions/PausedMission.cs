using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>
/// Stands where a half-done mission goes on, and is activated while nobody is there to do so: a script that starts anew waits for
/// that, and neither speaks from its middle nor wakes sleepers while the squad is far away, whether it has taken the mission up or not.
/// </summary>
internal sealed class PausedMission(MissionV2 mission) : Component, IActivatable, IEntityPosition
{
    private const float Near = 50;

    /// <summary>In the order in which they are used.</summary>
    public List<ActivatableEntity> Things { get; } = [];

    public Vector3 Position => Transform.Position;

    public bool IsActivated
    {
        get
        {
            if (mission.System?.GetMissionInstance(mission) is not { } instance || mission.World?.Soldier is not { } hero)
                return false;
            var used = CountUsed();
            var next = Things.Find(static thing => !thing.IsActivated) ?? Things[^1];
            Transform.Position = next.Position;
            // Where all is used, only the way home may be left.
            if (used == 0 || used == Things.Count && instance.ParticipantCount > 0)
                return false;
            return !Things.Exists(thing => (!thing.IsActivated || ReferenceEquals(thing, next)) && Vector3.DistanceSquared(thing.Position, hero.Position) < Near * Near);
        }
    }

    public void SetActivated(bool activated) { }
    public void RegisterListener(IActivatableListener listener, bool enable) { }

    private int CountUsed()
    {
        var count = 0;
        foreach (var thing in Things)
            count += thing.IsActivated ? 1 : 0;
        return count;
    }
}
