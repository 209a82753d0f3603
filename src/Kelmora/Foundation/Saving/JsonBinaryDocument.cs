namespace Kelmora.Foundation;

/// <summary>
/// The text of a save document as a flat list of its scopes and value runs. Reads the strict form the writer
/// makes, and the same tree written by hand with quotes, colons, commas and white space.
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

    /// <summary>The node that follows in the same scope.</summary>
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
