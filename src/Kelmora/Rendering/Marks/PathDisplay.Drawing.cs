/*
 * Builds one mesh with the ribbons of all paths, and lays footprints along them as time passes.
 * OnAfterFrame calls GenerateRibbons when a path is dirty or due, and then LaySplats in each frame
 * while footprints are set and shown. GenerateRibbons has to come first, since it fills
 * Instance.Path, which the footprints read without a null check. Both leave out a path that
 * IsDoubled finds among the earlier ones.
 */
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Mathematics;

namespace Kelmora.Rendering;

// Turns paths into ribbons and footprints.
public partial class PathDisplay
{
    // The first footprints are left out, because they would lie below the unit that walks there.
    private const int HiddenSplats = 2;

    // At sharper turns the outer edge of the ribbon would lie too far away.
    private const float SharpestTurn = 0.2f;

    private const float SameEnd = 4;

    private void GenerateRibbons()
    {
        // Cleared before the loop, which sets it again for a path that moved but is still too
        // fresh to be found again. With a path from frame 100 and a move in frame 102, it stays
        // set until frame 106.
        _isDirty = false;
        using var geometry = new GeoGenerator(Geometry.Instance, normals: false, colors: false, uvs: 3);
        var batch = geometry.RequireBatch();
        for (var i = 0; i < _instances.Count; i++)
        {
            var instance = _instances[i];
            // Needed without a MeshFilter and for doubled paths too, because this also keeps the
            // paths for the footprints up to date.
            RequirePath(instance, continuous: false);
            // Until the path has been found again, the old one is shown.
            _isDirty |= instance.HasMoved;
            if (MeshFilter is not null && !IsDoubled(i))
                AppendRibbon(geometry, batch, instance);
        }
        if (MeshFilter is null)
            return;
        if (!MeshFilter.Mesh.IsAlive())
            MeshFilter.Mesh = new Mesh("Paths");
        geometry.PushToMesh(MeshFilter.Mesh);
        MeshFilter.Mesh.RecalculateBounds();
    }

    private void LaySplats()
    {
        // Time runs in a cycle of Repeat / Rate seconds, 5 by default, so ticks go from 0 to 9.
        // Just after the wrap Before is -1, which makes tick 0 due.
        var moment = Clock.Now % (Repeat / Rate);
        var ticks = new TickRange((int)Math.Floor(Rate * (moment - Clock.FrameTime)), (int)Math.Floor(Rate * moment));
        if (ticks.Before == ticks.Now)
            return;
        for (var i = 0; i < _instances.Count; i++)
            if (!IsDoubled(i))
                LaySplats(_instances[i], i, ticks);
    }

    /// <summary>Whether the same path is shown already, for example for a mission and for its mark.</summary>
    private bool IsDoubled(int index)
    {
        // Only earlier paths are compared, so the first of two equal ones stays visible.
        var instance = _instances[index];
        for (var i = 0; i < index; i++)
            if (Vector3.Distance(_instances[i].Source, instance.Source) < SameEnd
                && Vector3.Distance(_instances[i].Destination, instance.Destination) < SameEnd)
                return true;
        return false;
    }

    private static void AppendRibbon(GeoGenerator geometry, Geometry.Batch batch, Instance instance)
    {
        var path = instance.Path!;
        // Width is half the ribbon, so the texture advances by 1 for each full width.
        float length = GetLength(path), gone = 0, scale = 1 / (2 * instance.Width);
        for (var i = 0; i < path.Count; i++)
        {
            Vector3 before = path[Math.Max(i - 1, 0)], point = path[i], after = path[Math.Min(i + 1, path.Count - 1)];
            Vector3 arriving = (point - before).Unit(), leaving = (after - point).Unit();
            gone += Vector3.Distance(before, point);
            var middle = (arriving + leaving) / 2;
            // Widens the corners so that the ribbon keeps its width. On level ground a straight
            // point lies Width from each edge; at a right angle the dot product is 0, and the edge
            // is 1.41 * Width away. The limit takes effect beyond about 143 degrees.
            var reach = 2 * instance.Width / MathF.Max(Vector3.Dot(arriving, leaving) + 1, SharpestTurn);
            var aside = new Vector3(-middle.Z, middle.Y, middle.X) * reach;
            for (var side = 0; side < 2; side++)
                geometry.AppendVertex(new MeshVertex
                {
                    Position = point + aside * (side * 2 - 1),
                    Uv0 = new(gone * scale, side, (length - gone) * scale, 0),
                });
            // The last four vertices are the previous pair and this one. The first point adds no
            // triangles, which keeps ribbons in the shared batch apart.
            var count = geometry.VertexCount;
            if (i > 0)
                batch.AddIndices([count - 4, count - 3, count - 1, count - 4, count - 1, count - 2], 0);
        }
    }

    /// <summary>Leaves footprints along a path. They appear one after the other, so that they seem to walk.</summary>
    private void LaySplats(Instance instance, int order, TickRange ticks)
    {
        var path = instance.Path!;
        var gone = 0f;
        for (var i = 1; i < path.Count; i++)
        {
            var way = path[i] - path[i - 1];
            var length = way.Length();
            // The end is exclusive, so a footprint on a corner belongs to one section only. After
            // 3 m, a section of 4 m gets footprints 2 and 3, at 4 m and 6 m. A section without
            // length gets none, so nothing is divided by 0.
            var last = (int)MathF.Ceiling((gone + length) / Separation);
            for (var k = Math.Max((int)MathF.Ceiling(gone / Separation), HiddenSplats); k < last; k++)
            {
                // Each further path is half a cycle ahead: with Repeat 10, footprint 2 has phase 2
                // on the first path and 7 on the second.
                var phase = (Repeat * order / 2 + k) % Repeat;
                if (phase <= ticks.Before || phase > ticks.Now)
                    continue;
                Splats!.AddInstance(new SplatsMesh.Instance
                {
                    Sprite = SplatSprite!,
                    MaterialOverride = SplatMaterial,
                    Position = Vector3.Lerp(path[i - 1], path[i], Scalar.Clamp01((Separation * k - gone) / length)),
                    Facing = Turned(way.XZ() / length * (instance.Width * 0.5f)),
                    StartTime = Clock.Time,
                    EndTime = Clock.Time + SplatDuration,
                });
            }
            gone += length;
        }
    }

    private Vector2 Turned(Vector2 facing)
    {
        // Positive angles turn clockwise with Y up: 90 degrees take (0, 1) to (1, 0).
        if (SplatRotationDeg == 0)
            return facing;
        var (sin, cos) = MathF.SinCos(SplatRotationDeg * Scalar.ToRadians);
        return new(facing.X * cos + facing.Y * sin, facing.Y * cos - facing.X * sin);
    }

    private static float GetLength(List<Vector3> path)
    {
        var length = 0f;
        for (var i = 1; i < path.Count; i++)
            length += Vector3.Distance(path[i - 1], path[i]);
        return length;
    }

    /// <summary>The range of footprints that are due since the last frame.</summary>
    private readonly record struct TickRange(int Before, int Now);
}
