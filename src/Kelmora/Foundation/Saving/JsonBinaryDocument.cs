namespace Kelmora.Foundation;

/// <summary>
/// The scopes and values of a save document as a flat list. It accepts the strict form in which documents are written,
/// and also quotes, colons, commas and white space in documents written by hand.
/// </summary>
public sealed partial class JsonBinaryDocument
{
    public const int None = -1;

    private readonly List<Node> _nodes;

    public JsonBinaryDocument(string doc)
    {
        Document = doc;
        _nodes = new List<Node>(CountTokenMarks(doc));
        Parse();
    }

    public string Document { get; }
    public int Count => _nodes.Count;
    public Node this[int index] => _nodes[index];

    /// <summary>The next node in the same scope, or <see cref="None"/>.</summary>
    internal int NextMatchParent(int index)
    {
        if (index == None)
            return None;
        var next = _nodes[index].Behind;
        return next < _nodes.Count && _nodes[next].ParentNode == _nodes[index].ParentNode ? next : None;
    }

    internal int FirstChild(int index)
    {
        if (index == None)
            return None;
        var next = index + 1;
        return next < _nodes.Count && _nodes[next].ParentNode == index ? next : None;
    }
}
