using Kelmora.Engine.Graphics;
using Kelmora.Engine.Interface;
using Kelmora.Hud;
using Kelmora.Input;
using Kelmora.Mathematics;

namespace Kelmora.Bases;

/// <summary>Moves a camera until a piece of ground fits into the part of the screen that no panel covers.</summary>
public sealed class ViewablePolygon : PolygonGradient2D, ICameraProvider
{
    private const int Left = 0, Right = 1, Top = 2, Bottom = 3;

    public Camera? SourceCamera;
    public Modes Adjustment;

    /// <summary>True when the camera stays in its place while the ground fits anyway.</summary>
    public bool PreferNoMove = true;

    /// <summary>How far the camera moves to the side and up while it moves back.</summary>
    public Vector2 MoveBias;

    public enum Modes
    {
        /// <summary>The camera moves back when the ground doesn't fit.</summary>
        Position = 0,

        /// <summary>The camera never moves back.</summary>
        FOV = 1,
    }

    /// <summary>One side of the camera's field of view.</summary>
    /// <param name="Plane">The normal of the side, pointing inward.</param>
    public readonly record struct FrustumSide(Vector3 Axis, Vector3 Ray, Vector3 Plane);

    public float Depth => SourceCamera?.Depth ?? 0;

    public CameraData GetCamera()
    {
        if (!SourceCamera.IsAlive())
            return default;
        var camera = new CameraData(SourceCamera);
        var size = (Camera.Main ?? SourceCamera).PixelRect.Size;
        var aspect = size.Y > 0 ? size.X / size.Y : 1;
        Span<FrustumSide> sides = stackalloc FrustumSide[4];
        Span<float> extents = stackalloc float[4];
        ComputePlaneValues(camera, GetSafeAreaNormalized((Game.Instance?.PlayUI as IBaseSafeArea)?.SafeArea, size), aspect, sides);
        extents.Fill(float.MaxValue);
        foreach (ref readonly var node in Nodes.AsSpan())
        {
            var place = Transform.PointToWorld(new(node.Position.X, 0, node.Position.Y));
            for (var i = 0; i < 4; i++)
                extents[i] = MathF.Min(extents[i], Vector3.Dot(sides[i].Plane, place));
        }
        var old = camera.Position;
        camera.Position = FindIdealPosition(camera, aspect, Adjustment, PreferNoMove, MoveBias, sides, extents);
        RepairClippingPlanes(ref camera, old);
        return camera;
    }

    /// <summary>The part of the screen that no panel covers, from 0 to 1.</summary>
    public static Rect GetSafeAreaNormalized(RectTransform? area, Vector2 screen)
    {
        if (area is null || screen.X <= 0 || screen.Y <= 0)
            return new(0, 0, 1, 1);
        var rect = area.Rect;
        var (min, max) = (area.PointToWorld(new(rect.Min, 0)), area.PointToWorld(new(rect.Max, 0)));
        return Rect.FromMinMax(new Vector2(min.X, min.Y) / screen, new Vector2(max.X, max.Y) / screen);
    }

    public static void ComputePlaneValues(in CameraData camera, Rect safe, float aspect, Span<FrustumSide> sides)
    {
        ReadOnlySpan<Vector3> axes = [-Vector3.UnitX, Vector3.UnitX, -Vector3.UnitY, Vector3.UnitY];
        ReadOnlySpan<Vector2> points = [new(safe.XMin, 0.5f), new(safe.XMax, 0.5f), new(0.5f, safe.YMax), new(0.5f, safe.YMin)];
        for (var i = 0; i < 4; i++)
        {
            var ray = camera.ViewportPointToRay(points[i], aspect).Direction;
            sides[i] = new(axes[i], ray, Vector3.Cross(ray, camera.Rotation.Rotate(axes[(i + 2) % 4])).Unit());
        }
    }

    /// <summary>Finds the camera position from which all of the ground lies between the sides.</summary>
    public static Vector3 FindIdealPosition(in CameraData camera, float aspect, Modes mode, bool preferNoMove, Vector2 bias,
        ReadOnlySpan<FrustumSide> sides, ReadOnlySpan<float> extents)
    {
        var place = camera.Position;
        var forward = camera.Forward;
        var upward = Vector3.Cross(sides[Left].Plane, sides[Right].Plane).Unit();
        var across = Vector3.Cross(sides[Top].Plane, sides[Bottom].Plane).Unit();
        var a = Meet(sides[Left].Plane, extents[Left], upward, sides[Right].Plane, extents[Right]);
        var b = Meet(sides[Top].Plane, extents[Top], across, sides[Bottom].Plane, extents[Bottom]);
        if (mode == Modes.Position)
        {
            var back = MathF.Min(0, MathF.Min(Vector3.Dot(forward, a - place), Vector3.Dot(forward, b - place)));
            if (back != 0)
                place += forward * back - (across * bias.X + upward * bias.Y) * (back * aspect * 2 * MathF.Tan(camera.FOV * Scalar.ToRadians / 2));
        }
        if (!preferNoMove)
        {
            place += across * Vector3.Dot(across, a - place);
            return place + upward * Vector3.Dot(upward, b - place);
        }
        var side = Nearest(Along(place, across, sides[Left].Plane, extents[Left]), Along(place, across, sides[Right].Plane, extents[Right]));
        var height = Nearest(Along(place, upward, sides[Bottom].Plane, extents[Bottom]), Along(place, upward, sides[Top].Plane, extents[Top]));
        return place + across * side + upward * height;
    }

    /// <summary>Scales the clipping planes with the height of the camera, so that the same things stay clipped.</summary>
    public static void RepairClippingPlanes(ref CameraData camera, Vector3 old)
    {
        if (old.Y == 0)
            return;
        var scale = camera.Position.Y / old.Y;
        camera.Near *= scale;
        camera.Far *= scale;
    }

    /// <summary>The point where two planes meet, seen along the line that they share.</summary>
    private static Vector3 Meet(Vector3 plane, float extent, Vector3 line, Vector3 other, float otherExtent)
    {
        var start = plane * extent;
        var direction = Vector3.Cross(line, plane);
        var slope = Vector3.Dot(direction, other);
        return slope == 0 ? start : start + direction * ((otherExtent - Vector3.Dot(start, other)) / slope);
    }

    private static float Along(Vector3 from, Vector3 direction, Vector3 plane, float extent)
    {
        var slope = Vector3.Dot(direction, plane);
        return slope == 0 ? 0 : (extent - Vector3.Dot(from, plane)) / slope;
    }

    /// <summary>The shortest move that leads between two limits, or to their middle when there is no room between them.</summary>
    private static float Nearest(float a, float b) => b < a ? (a + b) / 2 : a > 0 ? a : MathF.Min(b, 0);
}
