/*
 * Parses the whole text up front and then serves scopes and values from a cursor that only moves
 * forward. _nodeI holds one position per open scope, with the top level at the bottom; BeginScope
 * pushes an entry and EndScope pops it. Values are decoded when first asked for: RequireBinary
 * turns a run into bytes, and the Serialize methods take them from the front of _unread until a
 * scope begins or ends. Asking for more bytes than the run has left throws an
 * EndOfStreamException.
 */
using System.IO;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Kelmora.Foundation;

/// <summary>
/// Reads a save document in the order in which it was written, and skips scopes that the caller doesn't ask for. The
/// constructor throws a <see cref="MalformedDocumentException"/> when the text is no complete document.
/// </summary>
public sealed class JsonBinaryReader : JsonBinary
{
    private const int None = JsonBinaryDocument.None;

    private readonly JsonBinaryDocument _document;
    private readonly MemoryStream _memStream = new();
    private bool _isInRun;

    /// <summary>The unread bytes of the current values.</summary>
    private ArraySegment<byte> _unread;

    /// <summary>For each open scope, the node at which the next search starts, or None.</summary>
    private readonly List<int> _nodeI = [];

    public JsonBinaryReader(Stream stream) : base(Modes.Reading, stream)
    {
        _document = new JsonBinaryDocument(ReadText(stream));
        _nodeI.Add(_document.Count > 0 ? 0 : None);
    }

    public JsonBinaryReader(byte[] document)
        : this(new MemoryStream(document, 0, document.Length, writable: false, publiclyVisible: true))
    {
    }

    internal override string? BeginScope(string? name)
    {
        // Leaving the run drops its unread bytes, even when the search then fails, because
        // RequireBinary has already moved the cursor past it.
        _isInRun = false;
        for (var i = _nodeI[^1]; i != None; i = _document.NextMatchParent(i))
        {
            var node = _document[i];
            if (node.Type != JsonBinaryDocument.Node.Types.FieldName)
                continue;
            if (name is not null && !node.Segment.Compare(name))
                continue;

            // Only a successful search moves the cursor, so after null the caller can try another
            // name. EndScope later steps on from this node.
            _nodeI[^1] = i;
            _nodeI.Add(_document.FirstChild(i));
            return name ?? node.Segment.Decode();
        }

        return null;
    }

    internal override void EndScope(string name)
    {
        _isInRun = false;
        // Needs a BeginScope that returned a name, whose entry this removes. Scopes left unread
        // inside are passed over by the step to the next sibling.
        _nodeI.Pop();
        _nodeI[^1] = _document.NextMatchParent(_nodeI[^1]);
    }

    public override int GetRemainingBytes()
    {
        RequireBinary();
        return _unread.Count;
    }

    public override bool Serialize(ref bool value)
    {
        byte flag = 0;
        Take(ref flag);
        value = flag != 0;
        return true;
    }

    public override bool Serialize(ref sbyte value) => Take(ref value);
    public override bool Serialize(ref byte value) => Take(ref value);
    public override bool Serialize(ref short value) => Take(ref value);
    public override bool Serialize(ref ushort value) => Take(ref value);
    public override bool Serialize(ref int value) => Take(ref value);
    public override bool Serialize(ref uint value) => Take(ref value);
    public override bool Serialize(ref float value) => Take(ref value);

    public override bool Serialize(ref string? value)
    {
        ulong length = 0;
        this.SerializeVariant(ref length);
        // The length counts UTF-8 bytes and is compared as ulong, so a huge one is refused before
        // the casts to int.
        if (length > (ulong)GetRemainingBytes())
            throw new EndOfStreamException();
        value = Encoding.UTF8.GetString(_unread[..(int)length]);
        _unread = _unread[(int)length..];
        return true;
    }

    private bool Take<T>(ref T value) where T : unmanaged
    {
        if (GetRemainingBytes() < Unsafe.SizeOf<T>())
            throw new EndOfStreamException();
        value = MemoryMarshal.Read<T>(_unread);
        _unread = _unread[Unsafe.SizeOf<T>()..];
        return true;
    }

    private static string ReadText(Stream stream)
    {
        if (stream is not MemoryStream memory || !memory.TryGetBuffer(out var buffer))
        {
            memory = new MemoryStream();
            stream.CopyTo(memory);
            // CopyTo leaves the position at the end, and the slice below starts at the position.
            memory.Position = 0;
            memory.TryGetBuffer(out buffer);
        }

        var text = buffer.AsSpan((int)memory.Position);
        memory.Position = memory.Length;
        return Encoding.UTF8.GetString(text.StartsWith(Encoding.UTF8.Preamble) ? text[3..] : text);
    }

    /// <summary>Decodes the values at the current position. There are none when a scope or the end follows.</summary>
    private void RequireBinary()
    {
        if (_isInRun)
            return;

        // Set even when no values follow, so that GetRemainingBytes keeps returning 0 until the
        // next scope begins or ends.
        _isInRun = true;
        _unread = ArraySegment<byte>.Empty;
        var i = _nodeI[^1];
        if (i == None || _document[i].Type != JsonBinaryDocument.Node.Types.Binary)
            return;
        Base64FromReader(_memStream, _document[i].Segment.Text);
        // This is a view of _memStream's buffer, valid only until the next run is decoded.
        _unread = new(_memStream.GetBuffer(), 0, (int)_memStream.Length);
        _nodeI[^1] = _document.NextMatchParent(i);
    }
}
