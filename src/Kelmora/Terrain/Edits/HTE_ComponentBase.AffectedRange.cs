using Kelmora.Foundation;

namespace Kelmora.Terrain;

public partial class HTE_ComponentBase
{
    /// <summary>What an edit declares: the area whose cells it may touch, and what it reads and writes there.</summary>
    /// <param name="Range">On the ground: x is east, y is north.</param>
    /// <param name="Radius">The radius of a circle around the middle of the range; cells outside the circle are not touched either.</param>
    /// <param name="StateMask">Bits 0 and 1: paints layer and height; bits 2 and 3: reads them.</param>
    public readonly record struct AffectedRange(Rect Range, float Radius, int StateMask)
    {
        private const int PaintBits = 3;

        public static readonly AffectedRange None = default;

        public AffectedRange(Rect range, float radius, bool paintLayer, bool paintHeight, bool readsLayer, bool readsHeight)
            : this(range, radius, (paintLayer ? 1 : 0) | (paintHeight ? 2 : 0) | (readsLayer ? 4 : 0) | (readsHeight ? 8 : 0))
        {
        }

        private int Writes => StateMask & PaintBits;
        private int Reads => (StateMask >> 2) & PaintBits;

        /// <summary>A square around a position.</summary>
        internal static Rect Around(Vector3 position, float half) => new(position.X - half, position.Z - half, 2 * half, 2 * half);

        /// <summary>The range with the cells around it that the edit reads, or leaves traces in.</summary>
        internal AffectedRange Expand(float by) =>
            by <= 0 || StateMask == 0 ? this : this with { Range = Range.Expand(by), Radius = Radius + by };

        internal static float RadiusOf(Rect range) => range.Size.Length() * 0.5f;

        /// <summary>Whether the order of the two edits matters.</summary>
        public bool DependsOn(in AffectedRange other) =>
            ((Writes & other.Writes) | (Reads & other.Writes) | (Writes & other.Reads)) != 0
            && Overlap(Range, other.Range)
            && Vector2.DistanceSquared(Range.Center, other.Range.Center) < (Radius + other.Radius) * (Radius + other.Radius);

        /// <summary>Whether every edit that has to wait for the other one has to wait for this one too.</summary>
        public bool Occludes(in AffectedRange other) =>
            (StateMask | other.StateMask) == StateMask
            && other.Range.XMin >= Range.XMin && other.Range.XMax <= Range.XMax
            && other.Range.YMin >= Range.YMin && other.Range.YMax <= Range.YMax
            && Radius >= Vector2.Distance(Range.Center, other.Range.Center) + other.Radius;

        /// <summary>Rectangles that only touch do not overlap.</summary>
        internal static bool Overlap(Rect a, Rect b) =>
            a.XMin < b.XMax && b.XMin < a.XMax && a.YMin < b.YMax && b.YMin < a.YMax;
    }
}
