using Kelmora.Bases;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Zombies;

namespace Kelmora.Content.Places;

/// <summary>
/// The roads of the horde: a net without loops, with one straight end for each road into the base that it leads to.
/// </summary>
internal static class HordeRoads
{
    // Sleepers don't rise nearer than this to a base that is lit.
    private const float Clearance = 40;

    // A road that ends nearer than this to a base's middle belongs to that base.
    private const float BaseRange = 30;

    /// <summary>
    /// The roads from the edge of the land. From the last point but one, the base behind it is attacked. Farther away
    /// than some 25 units, a lit base pulls too little: sleepers who have left the road would calm down and walk home.
    /// </summary>
    private static readonly Vector2[][] Ways =
    [
        [new(8, 160), new(50, 166), new(110, 184), new(140, 185), new(150, 200)],
        [new(8, 160), new(50, 166), new(40, 136), new(58, 112), new(66, 108), new(80, 100)],
        [new(376, 157), new(330, 152), new(276, 160), new(222, 172), new(166, 184), new(161, 190), new(152, 200)],
        [new(376, 157), new(330, 152), new(276, 160), new(222, 172), new(240, 183), new(254, 196)],
        [new(376, 157), new(330, 152), new(314, 130), new(308, 117), new(302, 104)],
        [new(120, 10), new(132, 60), new(150, 86), new(152.5f, 94), new(157, 108)],
        [new(120, 10), new(100, 50), new(86, 82), new(84, 96)],
        [new(350, 10), new(330, 50), new(312, 84), new(301, 97)],
        [new(372, 214), new(320, 214), new(282, 208), new(274, 205), new(260, 199)],
    ];

    public static ZombiePathing Build(World world)
    {
        var roads = new SceneObject("Roads", world.ZombieSystem!.SceneObject).Add<ZombiePathing>();
        var bases = new List<BaseSegment>();
        world.GetBelow(bases, includeOff: true);
        var nodes = new List<(Vector2 Place, List<int> Next)>();
        var metas = new List<Notes>();
        foreach (var way in Ways)
        {
            var goal = bases.Find(segment => Distance(segment, way[^1]) < BaseRange);
            for (var i = 0; i < way.Length; i++)
            {
                var node = Find(way[i]);
                if (i > 0 && Find(way[i - 1]) is var previous && !nodes[previous].Next.Contains(node))
                    nodes[previous].Next.Add(node);
                if (goal is null)
                    continue;
                if (i == 1)
                    metas[node].Starts.Add(goal);
                if (i == way.Length - 2)
                    metas[node].Attacks.Add(goal);
            }
        }
        for (var i = 0; i < metas.Count; i++)
            metas[i].Near.AddRange(bases.FindAll(segment => Distance(segment, nodes[i].Place) < Clearance));

        roads.Nodes = [.. nodes.ConvertAll(node => new SplineBase.Node(new Vector3(node.Place.X, 0, node.Place.Y), Vector3.UnitZ, [.. node.Next]))];
        roads.Metas = [.. metas.ConvertAll(notes => notes.Build(roads.SceneObject))];
        roads.UpdateCacheValues();
        return roads;

        int Find(Vector2 place)
        {
            var index = nodes.FindIndex(node => node.Place == place);
            if (index >= 0)
                return index;
            nodes.Add((place, []));
            metas.Add(new Notes());
            return nodes.Count - 1;
        }
    }

    /// <summary>
    /// Whether a place is so near to a road that something there would stand in the way of the horde.
    /// </summary>
    public static bool IsNear(Vector2 place, float distance)
    {
        foreach (var way in Ways)
            for (var i = 1; i < way.Length; i++)
            {
                var along = way[i] - way[i - 1];
                var share = Math.Clamp(Vector2.Dot(place - way[i - 1], along) / along.LengthSquared(), 0, 1);
                if (Vector2.DistanceSquared(place, way[i - 1] + along * share) < distance * distance)
                    return true;
            }
        return false;
    }

    /// <summary>For each road to a base, the place on it that is this far from the base's middle.</summary>
    public static Vector3[] GetPlacesBefore(BaseSegment segment, float distance) =>
        Array.ConvertAll(Array.FindAll(Ways, way => Distance(segment, way[^1]) < BaseRange), way => GetPlaceBefore(segment, way, distance));

    private static Vector3 GetPlaceBefore(BaseSegment segment, Vector2[] way, float distance)
    {
        var middle = segment.Transform.Position;
        var place = new Vector2(middle.X, middle.Z);
        for (var i = way.Length - 1; i >= 0; i--)
        {
            var (near, far) = (Distance(segment, place), Distance(segment, way[i]));
            if (far >= distance)
                return (near + 0.001f < far ? Vector2.Lerp(place, way[i], (distance - near) / (far - near)) : way[i]).AppendY(middle.Y);
            place = way[i];
        }
        return place.AppendY(middle.Y);
    }

    private static float Distance(BaseSegment segment, Vector2 place) =>
        Vector2.Distance(new Vector2(segment.Transform.Position.X, segment.Transform.Position.Z), place);

    /// <summary>The bases that begin, are attacked or are near at a node.</summary>
    private sealed class Notes
    {
        public readonly List<BaseSegment> Starts = [], Attacks = [], Near = [];

        public ZC_PathMeta Build(SceneObject owner) => (ZC_PathMeta)owner.Add(new ZC_PathMeta
        {
            WhitelistSpawn = [.. Starts], AttackBases = [.. Attacks], BlacklistSpawn = [.. Near],
        });
    }
}
