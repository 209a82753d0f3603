/*
 * Gathers the components below the world and turns each known kind into straight edges: area
 * borders, zombie roads and range circles. DrawPlaces sets the shared Gizmos.Color before it calls
 * a helper, and the helpers draw in whatever colour is current. Their edges all go through
 * DrawOnGround, which cuts them into pieces that follow the terrain. Obstructions come last, as
 * white upright lines that skip this step.
 */
using Kelmora.Bases;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;
using Kelmora.Zombies;

namespace Kelmora;

// Draws outlines on the ground for authors. Each kind of thing has its colour, which is paler while
// the thing is switched off.
public sealed partial class WorldGizmos
{
    // The length of the pieces of a line, short enough to follow a hill.
    private const float LineStep = 2;
    private const int RingSides = 16;
    private const float OffAlpha = 0.35f;

    private readonly List<Component> _things = [];
    private readonly List<Vector3> _obstructions = [];

    private void DrawPlaces(World world)
    {
        _things.Clear();
        world.GetBelow(_things, includeOff: true);
        foreach (var thing in _things)
        {
            Gizmos.Color = Palette.Of(thing).WithAlpha(thing.IsLive ? 1 : OffAlpha);
            switch (thing)
            {
                // A ViewablePolygon matches no case here, so nothing is drawn for it.
                case PolygonGradient2D area and not ViewablePolygon: DrawArea(world, area); break;
                case ZombiePathing roads: DrawRoads(world, roads); break;
                case ZC_Lure lure: DrawRing(world, lure.Transform.Position, lure.Range); break;
                case ZC_Spawner spawner: DrawRing(world, spawner.Transform.Position, spawner.Range); break;
            }
        }

        Gizmos.Color = Color.White;
        _obstructions.Clear();
        world.LOSManager?.GetObstructions(_obstructions);
        foreach (var top in _obstructions)
            Gizmos.Line(top, top + Vector3.UnitY);
    }

    /// <summary>Draws both edges of an area's border.</summary>
    private static void DrawArea(World world, PolygonGradient2D area)
    {
        for (var i = 0; i < area.Nodes.Length; i++)
        {
            // The remainder closes the border: with 4 nodes, node 3 is joined to node 0.
            var (from, to) = (area.Nodes[i], area.Nodes[(i + 1) % area.Nodes.Length]);
            DrawOnGround(world, ToWorld(from.Position), ToWorld(to.Position));
            DrawOnGround(world, ToWorld(from.EndPoint), ToWorld(to.EndPoint));
        }

        Vector3 ToWorld(Vector2 place) => area.Transform.PointToWorld(place.AppendY(0));
    }

    private static void DrawRoads(World world, ZombiePathing roads)
    {
        // NextNodes holds indices into Nodes, so both ends go through the same transform.
        foreach (var node in roads.Nodes)
            foreach (var next in node.NextNodes)
                DrawOnGround(world, roads.TransformPoint(node.Position), roads.TransformPoint(roads.Nodes[next].Position));
    }

    private static void DrawRing(World world, Vector3 middle, float radius)
    {
        for (var i = 0; i < RingSides; i++)
            DrawOnGround(world, Corner(i), Corner(i + 1));

        Vector3 Corner(int i)
        {
            // Corner 4 of 16 is a quarter turn, at +X from the middle; corner 16 meets corner 0
            // and closes the ring.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / RingSides);
            return middle + new Vector3(sin, 0, cos) * radius;
        }
    }

    private static void DrawOnGround(World world, Vector3 from, Vector3 to)
    {
        // A length of 5 gives 3 pieces of about 1.67. The added 1 keeps the count above zero when
        // both ends coincide, so the division below is valid.
        var count = (int)(Vector3.Distance(from, to) / LineStep) + 1;
        var last = Lift(from);
        for (var i = 1; i <= count; i++)
        {
            var next = Lift(Vector3.Lerp(from, to, (float)i / count));
            if (GizmosExt.BoundsTest(Bounds.FromMinMax(Vector3.Min(last, next), Vector3.Max(last, next))))
                Gizmos.Line(last, next);
            // Moves on even when the piece was not drawn, or the next one would start too far
            // back.
            last = next;
        }

        // Replaces the height of the place, counting the ground as 0 without a terrain.
        Vector3 Lift(Vector3 place) => place with { Y = (world.TerrainSystem?.GetHeightAt(place) ?? 0) + Height };
    }
}
