/*
 * Checks ray casts and sphere overlaps against shapes whose distances are worked out separately
 * here. The large test has AddShape build random shapes, each with a distance function, and March
 * walks every ray through that function to learn whether and where it should hit. The smaller
 * tests use hand-picked places on a mesh, and the enabling, moving and destroying of colliders.
 * Each test makes its own TestWorld and disposes of it, since the queries are static and take no
 * world.
 */
using Kelmora.Engine.Collision;
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests.Collision;

public class ColliderTests
{
    /// <summary>
    /// The mask for layer 3, the layer that AddShape gives its shapes.
    /// </summary>
    private const int Things = 1 << 3;

    /// <summary>
    /// Refilled by each cast, so only the first count entries belong to the current ray.
    /// </summary>
    private readonly RayHit[] _hits = new RayHit[16];

    [Fact]
    public void Rays_and_overlaps_agree_with_the_distance_to_each_shape()
    {
        using var world = new TestWorld();
        // The fixed seed gives the same shapes and rays on each run, so a failure can be repeated.
        var random = new Random(4);
        var shapes = new List<(Collider Collider, Func<Vector3, float> Distance)>();
        for (var i = 0; i < 60; i++)
            shapes.Add(AddShape(world, i % 3, random));
        // The inverted mask holds all layers but the one the shapes are on, so nothing may be hit.
        Assert.False(Colliders.Raycast(new Ray(new(0, 0, -900), Vector3.UnitZ), ~Things, out _));

        // Moved shapes are found in their new place, and only there.
        foreach (var (collider, _) in shapes)
            collider.Transform.Root.Position += new Vector3(3, 0, 0);
        for (var i = 0; i < 3000; i++)
        {
            // One ray in five starts 2000 away, where float precision is much coarser than at 60.
            var from = Spread(random, 1).Unit() * (i % 5 == 0 ? 2000 : 60);
            var ray = new Ray(from, Spread(random, 25) - from);
            var count = Colliders.RaycastAll(ray, Things, _hits);
            for (var k = 1; k < count; k++)
                Expect.AtMost(_hits[k - 1].Distance, _hits[k].Distance);
            foreach (var (collider, distance) in shapes)
            {
                var (nearest, entry) = March(ray, distance);
                // Find returns a default hit, with a null collider, when the shape is not among
                // the hits.
                var hit = Array.Find(_hits[..count], hit => ReferenceEquals(hit.Collider, collider));
                // Rays that pass within 0.02 of the surface are not judged, because rounding may
                // decide them either way. If the buffer is full, a missing shape proves nothing,
                // as its hit may not have fitted.
                if (nearest > 0.02f)
                    Assert.Null(hit.Collider);
                else if (nearest < -0.02f && count < _hits.Length)
                    Assert.Equal(entry, Assert.IsType<RayHit>(hit).Distance, 0.05f);
            }
        }

        // There is room for all shapes, so none can be left out for lack of space.
        var found = new Collider?[shapes.Count];
        for (var i = 0; i < 300; i++)
        {
            var centre = Spread(random, 25);
            var within = found[..Colliders.OverlapSphere(centre, 4, Things, found)];
            foreach (var (collider, distance) in shapes)
                if (MathF.Abs(distance(centre) - 4) > 0.01f)
                    Assert.Equal(distance(centre) < 4, Array.IndexOf(within, collider) >= 0);
        }
    }

    [Fact]
    public void A_mesh_is_hit_on_its_corners_and_edges_and_wherever_it_is_placed()
    {
        using var world = new TestWorld();
        var mesh = new Mesh();
        mesh.SetPositions([new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)]);
        mesh.SetIndices(0, [0, 1, 2, 0, 2, 3]);
        var collider = world.Add<MeshCollider>();
        collider.Mesh = mesh;
        collider.Transform.Position = new(10, 5, 0);
        // The scale stretches the square to x from 8 to 12, with z from -1 to 1 at height 5. Rays
        // from height 9 therefore hit at 4.
        collider.Transform.LocalScale = new(2, 1, 1);
        // Two corners, an outer edge and two points on the diagonal that both triangles share. The
        // last, (11, 0.5), is (0.5, 0.5) in the mesh's own space. A test that left out triangle
        // borders would let these rays through.
        foreach (var place in (Vector3[])[new(8, 9, -1), new(10, 9, 0), new(12, 9, 1), new(8, 9, 0), new(11, 9, 0.5f)])
        {
            Assert.True(Colliders.Raycast(new Ray(place, -Vector3.UnitY), -1, out var hit));
            Assert.Equal(4, hit.Distance, 1e-3f);
        }
        Assert.False(Colliders.Raycast(new Ray(new(12.1f, 9, 0), -Vector3.UnitY), -1, out _));
        // The surface is 4 away, just beyond the reach of 3.9.
        Assert.False(Colliders.Raycast(new Ray(new(10, 9, 0), -Vector3.UnitY), -1, out _, 3.9f));

        var found = new Collider?[1];
        // The square ends at x = 12, so it is 1 from the centre, between the two radii.
        Assert.Equal(1, Colliders.OverlapSphere(new(13, 5, 0), 1.1f, -1, found));
        Assert.Equal(0, Colliders.OverlapSphere(new(13, 5, 0), 0.9f, -1, found));
    }

    [Fact]
    public void Only_live_colliders_with_a_valid_place_are_found()
    {
        using var world = new TestWorld();
        var down = new Ray(new(0, 9, 0), -Vector3.UnitY);
        var nowhere = world.Add<BoxCollider>();
        // A collider at NaN must neither be found nor spoil the search for the others. It gets a
        // valid place at the end and is then found.
        nowhere.Transform.Position = new(float.NaN);
        var upper = world.Add<SphereCollider>();
        upper.Transform.Position = new(0, 3, 0);
        var lower = world.Add<BoxCollider>();
        Assert.Same(upper, Find(down));
        upper.Enabled = false;
        Assert.Same(lower, Find(down));

        var copy = Template.Instantiate(lower.SceneObject);
        // At height 6 the copy is the first thing on the way down. Once it is destroyed, the ray
        // must reach the lower box again.
        copy.Transform.Position = new(0, 6, 0);
        Assert.Same(copy.Get<BoxCollider>(), Find(down));
        copy.Destroy();
        // A height of 4 about the origin puts the top at 2, so the ray from 9 travels 7. The
        // collider was already in use, so the new size has to take effect at once.
        lower.Size = new(1, 4, 1);
        Assert.True(Colliders.Raycast(down, -1, out var hit));
        Assert.Equal(7, hit.Distance, 1e-4f);
        lower.SceneObject.Active = false;
        Assert.Null(Find(down));
        nowhere.Transform.Position = default;
        Assert.Same(nowhere, Find(down));
    }

    private static Collider? Find(Ray ray) => Colliders.Raycast(ray, -1, out var hit) ? hit.Collider : null;

    /// <summary>
    /// Each component lies between -reach and reach, so the result fills a cube and can be longer
    /// than reach.
    /// </summary>
    private static Vector3 Spread(Random random, float reach) =>
        new Vector3(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 2 * reach;

    /// <summary>Adds a turned and scaled shape under a moved parent, and returns the distance to it, negative inside.</summary>
    private static (Collider, Func<Vector3, float>) AddShape(TestWorld world, int kind, Random random)
    {
        var parent = world.Scene.Add("Parent");
        parent.Transform.Position = Spread(random, 20);
        var thing = new SceneObject("Shape", parent) { Layer = 3 };
        // One scale for all three axes keeps shapes undistorted, so a distance in local space
        // times scale is the distance in the world.
        var scale = 0.5f + random.NextSingle() * 2;
        thing.Transform.LocalScale = new(scale);
        thing.Transform.LocalPosition = Spread(random, 3);
        thing.Transform.LocalRotation = Quaternion.Normalize(new(Spread(random, 1), random.NextSingle()));
        switch (kind)
        {
            case 0:
                var size = Vector3.Abs(Spread(random, 3));
                // The functions read the transform on each call, so they stay right after the test
                // moves the shapes.
                Func<Vector3, float> toBox = place =>
                {
                    // UnitX is the box's centre. With size 2 on each axis, the local point (4, 0,
                    // 0) gives (2, -1, -1), so the distance is 2 * scale. Inside, all three are
                    // negative and the largest, the nearest face, counts.
                    var outside = Vector3.Abs(thing.Transform.PointToLocal(place) - Vector3.UnitX) - size / 2;
                    return scale * (Vector3.Max(outside, default).Length() + MathF.Min(0, MathF.Max(outside.X, MathF.Max(outside.Y, outside.Z))));
                };
                return ((Collider)thing.Add(new BoxCollider { Size = size, Centre = new(1, 0, 0) }), toBox);
            case 1:
                return ((Collider)thing.Add(new SphereCollider { Radius = 1.5f }), place => Vector3.Distance(place, thing.Transform.Position) - scale * 1.5f);
            default:
                Func<Vector3, float> toCapsule = place =>
                {
                    var local = thing.Transform.PointToLocal(place);
                    // Half the height less the radius, 2 - 0.7 = 1.3, is the half length of the
                    // capsule's inner line. The distance to that line less the radius is the
                    // distance to the surface.
                    return scale * (Vector3.Distance(local, new(0, Math.Clamp(local.Y, -1.3f, 1.3f), 0)) - 0.7f);
                };
                return ((Collider)thing.Add(new CapsuleCollider { Radius = 0.7f, Height = 4 }), toCapsule);
        }
    }

    /// <summary>The least distance to a shape on the ray, and the distance at which the ray enters it.</summary>
    private static (float Nearest, float Entry) March(Ray ray, Func<Vector3, float> distance)
    {
        float nearest = float.MaxValue, entry = float.NaN;
        // The limit of 2100 lets rays that start 2000 away pass the whole group of shapes.
        for (var at = 0f; at < 2100;)
        {
            var free = distance(ray.At(at));
            nearest = MathF.Min(nearest, free);
            if (free < 1e-3f && float.IsNaN(entry))
                entry = at;
            // The shapes are convex, so once the distance has grown by 5 from its least value the
            // ray cannot come back.
            if (free > nearest + 5)
                break;
            // No surface is nearer than the distance, so a step of that length cannot jump over
            // one. The minimum of 0.01 keeps the walk moving at the surface, and the absolute
            // value carries it on inside.
            at += MathF.Max(MathF.Abs(free), 0.01f);
        }
        return (nearest, entry);
    }
}
