using Kelmora.Missions;
using Kelmora.Units;

namespace Kelmora.Content.Missions;

/// <summary>
/// Stands where a half-done mission goes on, and is activated while nobody is there to do so: a script that starts anew waits for
/// that, and does not speak from its middle to somebody far away.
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
            if (mission.System?.GetMissionInstance(mission) is not { ParticipantCount: 0 } || mission.World?.Soldier is not { } hero || !Things.Exists(static thing => thing.IsActivated))
                return false;
            var next = Things.Find(static thing => !thing.IsActivated) ?? Things[^1];
            Transform.Position = next.Position;
            return !Things.Exists(thing => (!thing.IsActivated || ReferenceEquals(thing, next)) && Vector3.DistanceSquared(thing.Position, hero.Position) < Near * Near);
        }
    }

    public void SetActivated(bool activated) { }
    public void RegisterListener(IActivatableListener listener, bool enable) { }
}
