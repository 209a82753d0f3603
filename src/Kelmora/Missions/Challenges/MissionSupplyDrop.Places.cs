using Kelmora.Terrain;

namespace Kelmora.Missions;

// Nobody is sent for a chest past turrets that shoot at him.
public partial class MissionSupplyDrop
{
    private const float Margin = 6;
    private const float StepLength = 4;

    /// <summary>Any of the places to which the ways from all lit bases are clear; any at all when there is none.</summary>
    private int ChoosePlace()
    {
        var count = SupplySpawnPoints?.Count ?? 0;
        var first = Chance.Range(0, Math.Max(count, 1));
        for (var i = 0; i < count; i++)
            if (!IsGuarded(SupplySpawnPoints!.Get((first + i) % count).WorldPosition))
                return (first + i) % count;
        return first;
    }

    private bool IsGuarded(Vector3 place)
    {
        if (World is not { Navigation: { } ground, BaseSegmentSystem: { } bases })
            return false;
        List<Vector3> corners = [], way = [];
        foreach (var home in bases.ActiveSegments)
        {
            if (!ground.FindPath(home.Position, place, NavAgent.Human, corners))
                continue;
            ground.FollowGround(corners, StepLength, way);
            if (way.Exists(point => bases.GetIsShotAt(point, Margin)))
                return true;
        }
        return false;
    }
}
