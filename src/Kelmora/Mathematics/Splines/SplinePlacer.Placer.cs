using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Mathematics;

partial class SplinePlacer
{
    /// <summary>Places copies of a template along a spline.</summary>
    public struct Placer
    {
        private const int MostCopies = 100;
        private const int SpacingSteps = 10;
        private const float ShortestStep = 0.1f;

        public static readonly Placer Default = new();

        /// <summary>The template; without it, nothing is placed.</summary>
        public Transform? Prefab;

        public Directions Axis;

        /// <summary>True when the template faces backwards along the spline.</summary>
        public bool Rotate180;

        /// <summary>The scale of every copy, and of the spacing.</summary>
        public float Scale = 1;

        /// <summary>The largest random turn either way, in degrees.</summary>
        public float RotationRandomization;

        public Vector3 PositionRandomization;
        public float ScaleRandomization;

        /// <summary>How far neighbouring copies overlap.</summary>
        public float Overlap;

        public Placer()
        {
        }

        public readonly Vector3 GetAxis() => GetAxisDirection(Axis);

        /// <summary>
        /// Places copies under a parent. Those that are already there are reused, and the surplus is removed.
        /// </summary>
        public readonly void PerformPlacement(SplineBase spline, Transform? parent = null)
        {
            if (!Prefab.IsAlive())
                return;
            parent ??= spline.Transform;

            var count = spline.Nodes.Length > 0 && spline.Nodes[0].NextNodes.Length > 0 ? PlaceCopies(spline, parent) : 0;
            for (var i = parent.ChildCount - 1; i >= count; i--)
                parent[i].SceneObject.DestroyNow();
        }

        private readonly int PlaceCopies(SplineBase spline, Transform parent)
        {
            Vector3 axis = GetAxis(), min = default, max = default;
            GetPrefabBounds(Prefab!, Rotate180, ref min, ref max);
            var length = Math.Abs(Vector3.Dot(max - min, axis));
            // The share of the template that lies behind its pivot.
            var pivot = length > 0 ? Math.Clamp(Math.Abs(Vector3.Dot(min, axis)) / length, 0, 1) : 0;
            var spacing = Scale * length - Overlap;

            var toForward = Quaternion.Inverse(Turn.Look(Rotate180 ? -axis : axis, Vector3.UnitY));
            var damping = spline.InterpolationMode == InterpolationModes.Linear ? 1 : 0.5f;
            var walker = new Walker(spline, 0);
            var jitter = new Jitter();
            for (var i = 0; i < MostCopies; i++)
            {
                Vector3 from = walker.GetPosition(), fromUp = walker.GetUp();
                for (var step = 0; step < SpacingSteps; step++)
                {
                    var missing = damping * (spacing - Vector3.Distance(walker.GetPosition(), from));
                    if (missing < ShortestStep)
                        break;
                    walker.MoveForward(missing);
                }

                if (walker.IsAtEnd)
                    return i;

                Vector3 along = walker.GetPosition() - from, up = Vector3.Lerp(fromUp, walker.GetUp(), pivot);
                var offset = jitter.NextOffset() * PositionRandomization;
                var turn = Turn.About(Vector3.UnitY, jitter.NextSigned() * RotationRandomization);
                var rotation = along.LengthSquared() >= 1e-10f ? Turn.Look(along, up) * toForward : toForward;
                PlaceCopy(spline, parent, i, from + along * pivot + offset, rotation * turn * Prefab!.LocalRotation);
            }

            return MostCopies;
        }

        private readonly void PlaceCopy(SplineBase spline, Transform parent, int i, Vector3 position, Quaternion rotation)
        {
            var copy = i < parent.ChildCount
                ? parent[i]
                : Template.Instantiate(Prefab!.SceneObject, parent.SceneObject).Transform;
            if (spline.Space == Spaces.Local)
            {
                copy.LocalPosition = position;
                copy.LocalRotation = rotation;
            }
            else
            {
                copy.Position = position;
                copy.Rotation = rotation;
            }

            copy.LocalScale = Prefab!.LocalScale * Scale;
        }

        /// <summary>Gives the same random numbers every time, so that placing again changes nothing.</summary>
        private struct Jitter()
        {
            private uint _state = 270369;

            /// <summary>A random point at most 1 away from zero.</summary>
            public Vector3 NextOffset()
            {
                float z = NextSigned(), radius = MathF.Sqrt(Math.Max(1 - z * z, 0));
                var (sin, cos) = MathF.SinCos(MathF.Tau * Next());
                return new Vector3(radius * cos, radius * sin, z) * Next();
            }

            public float NextSigned() => 2 * Next() - 1;

            private float Next()
            {
                var drawn = _state;
                _state ^= _state << 13;
                _state ^= _state >> 17;
                _state ^= _state << 5;
                return BitConverter.UInt32BitsToSingle(0x3F800000 | (drawn >> 9)) - 1;
            }
        }
    }

    /// <summary>The box around a template and its pivot, relative to the pivot.</summary>
    public static void GetPrefabBounds(Transform prefab, bool rotate180, ref Vector3 min, ref Vector3 max)
    {
        min = max = default;
        using var renderers = new StaticList<Renderer>();
        prefab.SceneObject.GetBelow(renderers.Items);
        foreach (var renderer in renderers)
        {
            var bounds = renderer.Bounds;
            min = Vector3.Min(min, bounds.Min - prefab.Position);
            max = Vector3.Max(max, bounds.Max - prefab.Position);
        }

        if (rotate180)
            (min, max) = (-max, -min);
    }
}
