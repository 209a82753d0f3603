using System.Runtime.Intrinsics;
using Kelmora.Engine.Graphics;

namespace Kelmora.Mathematics;

/// <summary>
/// The four side planes of a view, which are tested together. The near and the far plane are ignored. With the default
/// value, nothing is visible.
/// </summary>
public struct Frustum4
{
    public Vector128<float> PlaneXs;
    public Vector128<float> PlaneYs;
    public Vector128<float> PlaneZs;
    public Vector128<float> PlaneDs;

    /// <summary>Takes the planes of a camera's view. Without a camera, nothing is visible.</summary>
    public Frustum4(Camera? camera)
    {
        if (camera.IsAlive())
            this = new Frustum4(camera.ViewProjection);
    }

    public Frustum4(in Matrix viewProjection)
    {
        Span<Plane> planes = stackalloc Plane[Frustum.PlaneCount];
        Frustum.GetPlanes(viewProjection, planes);
        Initialise(planes);
    }

    /// <summary>
    /// Takes the left, right, bottom and top planes, in this order. Their normals have to point inward.
    /// </summary>
    public Frustum4(NativeArray<Plane> planes) => Initialise(planes.AsSpan());

    public Frustum4(ReadOnlySpan<Plane> planes) => Initialise(planes);

    /// <inheritdoc cref="Frustum4(NativeArray{Plane})"/>
    public void Initialise(ReadOnlySpan<Plane> planes)
    {
        Plane left = planes[0], right = planes[1], bottom = planes[2], top = planes[3];
        PlaneXs = Vector128.Create(left.Normal.X, right.Normal.X, bottom.Normal.X, top.Normal.X);
        PlaneYs = Vector128.Create(left.Normal.Y, right.Normal.Y, bottom.Normal.Y, top.Normal.Y);
        PlaneZs = Vector128.Create(left.Normal.Z, right.Normal.Z, bottom.Normal.Z, top.Normal.Z);
        PlaneDs = Vector128.Create(left.D, right.D, bottom.D, top.D);
    }

    public readonly bool GetIsVisible(Vector3 pos) => Vector128.GreaterThanAll(GetDistances(pos), Vector128<float>.Zero);

    /// <summary>Whether any part of a box may be visible. The box is given by its centre and half its size.</summary>
    public readonly bool GetIsVisible(Vector3 pos, Vector3 ext) =>
        Vector128.GreaterThanAll(GetDistances(pos, ext), Vector128<float>.Zero);

    /// <summary>How far a point lies inside the nearest side plane; below 0 when it is out of view.</summary>
    public readonly float GetVisibility(Vector3 pos) => GetSmallest(GetDistances(pos));

    /// <summary>How far a box reaches inside the side planes, at the least; below 0 when it is out of view.</summary>
    public readonly float GetVisibility(Vector3 pos, Vector3 ext) => GetSmallest(GetDistances(pos, ext));

    public static Vector128<float> dot4(
        Vector128<float> xs, Vector128<float> ys, Vector128<float> zs, float mx, float my, float mz) =>
        xs * mx + ys * my + zs * mz;

    private readonly Vector128<float> GetDistances(Vector3 pos) =>
        dot4(PlaneXs, PlaneYs, PlaneZs, pos.X, pos.Y, pos.Z) + PlaneDs;

    private readonly Vector128<float> GetDistances(Vector3 pos, Vector3 ext) =>
        GetDistances(pos) + dot4(Vector128.Abs(PlaneXs), Vector128.Abs(PlaneYs), Vector128.Abs(PlaneZs), ext.X, ext.Y, ext.Z);

    private static float GetSmallest(Vector128<float> values) =>
        MathF.Min(MathF.Min(values[0], values[1]), MathF.Min(values[2], values[3]));
}
