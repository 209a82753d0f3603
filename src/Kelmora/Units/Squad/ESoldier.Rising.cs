using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora.Units;

// Where a fallen soldier gets up: beside the leader if he stands, else away from the danger.
public sealed partial class ESoldier
{
    private const float StepHome = 4;

    // A soldier does not get up where a zombie is nearer than this, in metres: it would see him.
    private const float Quiet = 10;

    // How far beyond the reach of plants and hostile turrets a soldier gets up. Nearer he would shoot at them and draw their fire.
    private const float OutOfReach = 4;

    // A soldier farther than this from the leader counts as left behind.
    private const float Apart = 6;

    // One who is on his way to the leader comes this near. Otherwise, he would turn to and fro at the border of the other range.
    private const float Together = 4;

    /// <summary>True when the squad's leader stands, and far from this soldier.</summary>
    public bool IsLeftBehind => Squad?.Leader is { IsDead: false } leader
        && Ground.DistanceSqr(leader.Position, Position) is var far && far > Together * Together
        && (far > Apart * Apart || Ground.DistanceSqr(leader.Position, currentTarget.Location.Value) < 1);

    public void ForceRespawn()
    {
        ForceFullHP();
        SetTimedInvulnerability(RespawnInvulDuration);
    }

    private void ComeToOthers()
    {
        if (World is { } world && !IsGarrisoned && (IsLeftBehind || !IsSafe(Position)))
            WarpToPosition(world.SnapToGround(Squad?.Leader is { IsDead: false } leader ? GetPlaceBeside(leader) : FindRefuge(), StepAside));
    }

    /// <summary>The first safe place on the way to the nearest lit base, or the end of that way.</summary>
    private Vector3 FindRefuge()
    {
        List<Vector3> corners = [], way = [];
        if (World is not { Navigation: { } ground } || World.BaseSegmentSystem?.GetNearestSegment(Position) is not { } home
            || !ground.FindPath(Position, home.Position, NavAgent.Human, corners))
            return Position;
        ground.FollowGround(corners, StepHome, way);
        return way.Find(IsSafe) is var place && place != default ? place : way[^1];
    }

    private bool IsSafe(Vector3 place) => World?.BaseSegmentSystem?.GetIsDangerous(place, OutOfReach) != true
        && World?.ZombieMapSystem?.GetNearestZombieId(place, new ZMapSystem.NearestFilter { Range = Quiet, IncludeIdle = true }) is null
            or ZSystem.InvalidZombieId;
}
