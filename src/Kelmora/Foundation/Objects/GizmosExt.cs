using Kelmora.Engine.Graphics;

namespace Kelmora.Foundation;

/// <summary>Changes the colour, opacity or position of debug lines until the returned scope is disposed.</summary>
public static class GizmosExt
{
    private static readonly Plane[] Planes = new Plane[Frustum.PlaneCount];
    private static int _planesHash;

    /// <summary>True when the main camera sees the box. Otherwise its lines don't need to be drawn.</summary>
    public static bool BoundsTest(Bounds bounds)
    {
        if (Camera.Main is not { } camera)
            return false;
        var hash = camera.InstanceId ^ Clock.FrameCount;
        if (_planesHash != hash)
        {
            _planesHash = hash;
            camera.GetPlanes(Planes);
        }

        return Frustum.Sees(Planes, bounds);
    }

    public readonly struct GizmosAlpha : IDisposable
    {
        private readonly Color _oldCol = Gizmos.Color;

        public GizmosAlpha(float alpha) => Gizmos.Color = _oldCol.SetA(_oldCol.A * alpha);
        public void Dispose() => Gizmos.Color = _oldCol;
    }

    public readonly struct GizmosColor : IDisposable
    {
        private readonly Color _oldCol = Gizmos.Color;

        public GizmosColor(Color color) => Gizmos.Color = _oldCol * color;
        public void Dispose() => Gizmos.Color = _oldCol;
    }

    public readonly struct GizmosMatrix : IDisposable
    {
        private readonly Matrix _old = Gizmos.Matrix;

        public GizmosMatrix(Matrix matrix) => Gizmos.Matrix = matrix;
        public GizmosMatrix(Transform transform) : this(transform.LocalToWorld)
        {
        }

        public void Dispose() => Gizmos.Matrix = _old;
    }
}
