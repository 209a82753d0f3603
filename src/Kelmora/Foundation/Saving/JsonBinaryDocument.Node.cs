namespace Kelmora.Foundation;

public sealed partial class JsonBinaryDocument
{
    /// <summary>A scope or a group of values in the document, and the position of its text.</summary>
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

        /// <summary>The index of the first node after this one and all its children.</summary>
        internal int Behind = behind;

        public override readonly string ToString() => Segment.ToString();
    }
}
