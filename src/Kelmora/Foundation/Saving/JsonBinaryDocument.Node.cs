namespace Kelmora.Foundation;

public sealed partial class JsonBinaryDocument
{
    /// <summary>A scope or a run of values, with the place of its text.</summary>
    public struct Node(int parentNode, Node.Types type, DocumentSegment segment, int behind)
    {
        public enum Types
        {
            FieldName,
            Binary,
        }

        public readonly int ParentNode = parentNode;
        public readonly Types Type = type;
        public readonly DocumentSegment Segment = segment;

        /// <summary>The first node behind this one and everything in it.</summary>
        internal int Behind = behind;

        public override readonly string ToString() => Segment.ToString();
    }
}
