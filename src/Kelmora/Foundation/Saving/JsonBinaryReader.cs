using System.IO;
using System.Text;

namespace Kelmora.Foundation;

/// <summary>
/// Reads a save document in the order it was written, skipping what the caller does not ask for. A text that
/// is no whole document is refused at once, with a <see cref="MalformedDocumentException"/>.
/// </summary>
public sealed class JsonBinaryReader : JsonBinary
{
    private const int None = JsonBinaryDocument.None;

    private readonly JsonBinaryDocument _document;
    private readonly MemoryStream _memStream = new();
    private readonly BinaryReader _binary;
    private bool _isInRun;

    /// <summary>For each open level the node at which its next look-up starts, or none.</summary>
    private readonly List<int> _nodeI = [];

    public JsonBinaryReader(Stream stream) : base(Modes.Reading, stream)
    {
        _document = new JsonBinaryDocument(ReadText(stream));
        _binary = new BinaryReader(_memStream, Encoding.UTF8);
        _nodeI.Add(_document.Count > 0 ? 0 : None);
    }

    public JsonBinaryReader(byte[] document)
        : this(new MemoryStream(document, 0, document.Length, writable: false, publiclyVisible: true))
    {
    }

    internal override string? BeginScope(string? name)
    {
        _isInRun = false;
        for (var i = _nodeI[^1]; i != None; i = _document.NextMatchParent(i))
        {
            var node = _document[i];
            if (node.Type != JsonBinaryDocument.Node.Types.FieldName)
                continue;
            if (name is not null && !node.Segment.Compare(name))
                continue;

            _nodeI[^1] = i;
            _nodeI.Add(_document.FirstChild(i));
            return name ?? node.Segment.Decode();
        }

        return null;
    }

    internal override void EndScope(string name)
    {
        _isInRun = false;
        _nodeI.Pop();
        _nodeI[^1] = _document.NextMatchParent(_nodeI[^1]);
    }

    public override int GetRemainingBytes()
    {
        RequireBinary();
        return (int)(_memStream.Length - _memStream.Position);
    }

    public override bool Serialize(ref bool value)
    {
        value = RequireBinary().ReadBoolean();
        return true;
    }

    public override bool Serialize(ref sbyte value)
    {
        value = RequireBinary().ReadSByte();
        return true;
    }

    public override bool Serialize(ref byte value)
    {
        value = RequireBinary().ReadByte();
        return true;
    }

    public override bool Serialize(ref short value)
    {
        value = RequireBinary().ReadInt16();
        return true;
    }

    public override bool Serialize(ref ushort value)
    {
        value = RequireBinary().ReadUInt16();
        return true;
    }

    public override bool Serialize(ref int value)
    {
        value = RequireBinary().ReadInt32();
        return true;
    }

    public override bool Serialize(ref uint value)
    {
        value = RequireBinary().ReadUInt32();
        return true;
    }

    public override bool Serialize(ref float value)
    {
        value = RequireBinary().ReadSingle();
        return true;
    }

    public override bool Serialize(ref string? value)
    {
        ulong length = 0;
        this.SerializeVariant(ref length);
        if (length > (ulong)GetRemainingBytes())
            throw new EndOfStreamException();
        value = Encoding.UTF8.GetString(_memStream.GetBuffer(), (int)_memStream.Position, (int)length);
        _memStream.Position += (int)length;
        return true;
    }

    private static string ReadText(Stream stream)
    {
        if (stream is not MemoryStream memory || !memory.TryGetBuffer(out var buffer))
        {
            memory = new MemoryStream();
            stream.CopyTo(memory);
            memory.Position = 0;
            memory.TryGetBuffer(out buffer);
        }

        var text = buffer.AsSpan((int)memory.Position);
        memory.Position = memory.Length;
        return Encoding.UTF8.GetString(text.StartsWith(Encoding.UTF8.Preamble) ? text[3..] : text);
    }

    /// <summary>Makes the values at the current position readable; none when a scope or nothing stands there.</summary>
    private BinaryReader RequireBinary()
    {
        if (_isInRun)
            return _binary;

        _isInRun = true;
        var i = _nodeI[^1];
        if (i != None && _document[i].Type == JsonBinaryDocument.Node.Types.Binary)
        {
            Base64FromReader(_memStream, _document[i].Segment.Text);
            _nodeI[^1] = _document.NextMatchParent(i);
        }
        else
        {
            _memStream.SetLength(0);
        }

        return _binary;
    }
}
