using Kelmora.Missions;
using Kelmora.Terrain;
using Kelmora.Zombies;

namespace Kelmora.Units;

// Where he stands up again: beside whoever stands, else where nothing is about of what felled him.
public sealed partial class ESoldier
{
    private const float StepHome = 4;

    // Nobody rises with a sleeper so near, who would see him.
    private const float Quiet = 10;

    // How far beyond the reach of plants and hostile turrets one rises: nearer he would shoot at them and draw their fire.
    private const float OutOfReach = 4;

    // How far from whoever leads somebody counts as left behind.
    private const float Apart = 6;

    /// <summary>The squad is elsewhere.</summary>
    public bool IsLeftBehind => Squad?.Leader is { IsDead: false } leader && Ground.DistanceSqr(leader.Position, Position) > Apart * Apart;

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

    /// <summary>A place as far toward the nearest lit base as it takes.</summary>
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
