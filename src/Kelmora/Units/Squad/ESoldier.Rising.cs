using System.Linq;
using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora.Units;

// Where he stands up again. What felled him is still about.
public sealed partial class ESoldier
{
    private const float StepHome = 4;

    // Nobody rises with a sleeper so near, who would see him.
    private const float Quiet = 10;

    // Nor so near to the reach of hostile turrets, where he would shoot at them and draw their fire, or of plants that sting.
    private const float OutOfReach = 4;

    public void ForceRespawn()
    {
        if (IsDead && !IsGarrisoned && !IsSafe(Position))
            Withdraw();
        ForceFullHP();
        SetTimedInvulnerability(RespawnInvulDuration);
    }

    /// <summary>As far toward the nearest lit base as it takes. The hero takes all along; another joins him, if he is well.</summary>
    private void Withdraw()
    {
        var hero = World?.Soldier;
        SetTask(null);
        var place = hero is { IsDead: false } && IsSafe(hero.Position) ? hero.Position : FindRefuge();
        if (ReferenceEquals(hero, this))
            Squad?.WarpToPosition(place);
        else
            WarpToPosition(place);
    }

    private Vector3 FindRefuge()
    {
        List<Vector3> corners = [], way = [];
        if (World is not { Navigation: { } ground } || World.BaseSegmentSystem?.GetNearestSegment(Position) is not { } home
            || !ground.FindPath(Position, home.Position, NavAgent.Human, corners))
            return Position;
        ground.FollowGround(corners, StepHome, way);
        return way.Find(IsSafe) is var place && place != default ? place : way[^1];
    }

    private bool IsSafe(Vector3 place) => World?.BaseSegmentSystem?.GetIsShotAt(place, OutOfReach) != true
        && World?.Entities.OfType<EBloomSporePlant>().Any(plant => plant.IsLive && Vector3.Distance(plant.Position, place) < plant.TriggerRadius + OutOfReach) != true
        && World?.ZombieMapSystem?.GetNearestZombieId(place, new ZMapSystem.NearestFilter { Range = Quiet, IncludeIdle = true }) is null or ZSystem.InvalidZombieId;
}
