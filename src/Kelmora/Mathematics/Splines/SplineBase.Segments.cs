namespace Kelmora.Mathematics;

partial class SplineBase
{
    /// <summary>A straight line or an arc that is a part of a link.</summary>
    /// <param name="Id">The node at which the link starts.</param>
    public readonly record struct SegmentData(int Id, float InterpFrom, float InterpTo, float TotalDistance, float Radius)
    {
        public static readonly SegmentData Invalid = new(-1, 0, 0, 0, 0);
    }

    /// <summary>
    /// The numbered part of a link. A number below 0 gives the whole link, and one beyond the last part <see
    /// cref="SegmentData.Invalid"/>.
    /// </summary>
    public virtual SegmentData GetSegment(int n1, int nn, int sub)
    {
        var link = LinkCaches[Nodes[n1].LinkI + nn];
        var length = link.Distance;
        switch (InterpolationMode)
        {
            case InterpolationModes.Linear:
                return sub <= 0 ? Piece(0, 1, 0) : SegmentData.Invalid;

            case InterpolationModes.Rounded:
                var rounding = CacheValues[link.NodeCacheI];
                if (rounding == 0)
                    return sub == 0 ? Piece(0, 1, 0) : SegmentData.Invalid;
                var arcFrom = CacheValues[link.NodeCacheI + 1] / length;
                var arcTo = (length - CacheValues[link.NodeCacheI + 2]) / length;
                return sub switch
                {
                    < 0 => Piece(0, 1, 0),
                    0 => Piece(0, arcFrom, 0),
                    1 => Piece(arcFrom, arcTo, rounding),
                    2 => Piece(arcTo, 1, 0),
                    _ => SegmentData.Invalid,
                };

            case InterpolationModes.Circular:
                var radius = CacheValues[link.NodeCacheI];
                if (radius == 0)
                    return sub == 0 ? Piece(0, 1, 0) : SegmentData.Invalid;
                var middle = CacheValues[link.NodeCacheI + 1] / length;
                return sub switch
                {
                    < 0 => Piece(0, 1, radius),
                    0 => Piece(0, middle, radius),
                    1 => Piece(middle, 1, radius),
                    _ => SegmentData.Invalid,
                };

            default:
                return SegmentData.Invalid;
        }

        SegmentData Piece(float from, float to, float r) => new(n1, from, to, length, r);
    }
}
