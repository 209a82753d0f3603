using Kelmora.Terrain;

namespace Kelmora.Input;

// Fits the clipping planes closely around the land in view, so that depth is precise enough everywhere.
public partial class CameraGame
{
    // The near plane is this much nearer than the land, because buildings rise above the ground, though never higher.
    private const float NearMargin = 20;
    private const float NearestNear = 1;
    private const float FarthestNear = 1000;
    private const float LeastRange = 10;
    private const float Far = 2000;

    private readonly List<int> _chunkIds = [];

    private void FitClippingPlanes()
    {
        Camera.Near = NearestNear;
        Camera.Far = Far;
        float near = float.MaxValue, far = 0;
        if (Play?.World?.TerrainVisuals is { } terrain && terrain.IsAlive())
        {
            Span<Plane> planes = stackalloc Plane[6];
            Camera.GetPlanes(planes);
            _chunkIds.Clear();
            terrain.IntersectChunks(planes, _chunkIds);
            (near, far) = ComputeClippingPlanes(terrain.GetChunkData().AsSpan(), _chunkIds, Camera.Transform.Forward, Camera.Transform.Position);
        }
        Camera.Near = Math.Clamp(near - NearMargin, NearestNear, FarthestNear);
        Camera.Far = MathF.Max(far, Camera.Near + LeastRange);
    }

    /// <summary>
    /// The distances along the view to the nearest top and to the farthest bottom of the given chunks.
    /// </summary>
    private static (float Near, float Far) ComputeClippingPlanes(
        ReadOnlySpan<HTerrainVisuals.ChunkData> chunks, List<int> ids, Vector3 forward, Vector3 position)
    {
        float near = float.MaxValue, far = 0;
        foreach (var id in ids)
        {
            ref readonly var chunk = ref chunks[id];
            var low = MathF.Min(chunk.H1.X, MathF.Min(chunk.H2.X, chunk.H3.X));
            var high = MathF.Max(chunk.H1.Y, MathF.Max(chunk.H2.Y, chunk.H3.Y));
            // Plain comparisons skip values that are not numbers, which Min and Max would return.
            var top = Vector3.Dot(forward, chunk.Centre with { Y = high } - position);
            var foot = Vector3.Dot(forward, chunk.Centre with { Y = low } - position);
            if (top < near)
                near = top;
            if (foot > far)
                far = foot;
        }
        return (near, far);
    }
}
