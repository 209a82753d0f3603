/*
 * Collects values as bytes in _memStream and turns them into digits only when a scope begins or
 * ends or the document is flushed, so that neighbouring values share one run. The Serialize
 * methods mark the run as begun through RequireBinary, and RequireText ends it. BeginScope and
 * EndScope must be paired by the caller, since open scopes aren't tracked here.
 */
using System.IO;
using System.Runtime.InteropServices;
using System.Text;

namespace Kelmora.Foundation;

/// <summary>Writes a save document. Dispose or flush it after the last scope has been closed.</summary>
public sealed class JsonBinaryWriter : JsonBinary
{
    private static readonly UTF8Encoding PlainUtf8 = new(encoderShouldEmitUTF8Identifier: false);

    private readonly MemoryStream _memStream = new();
    private readonly BinaryWriter _binary;
    private readonly StreamWriter _writer;
    private bool _isInRun;

    public JsonBinaryWriter(Stream stream) : base(Modes.Writing, stream)
    {
        _binary = new BinaryWriter(_memStream, PlainUtf8);
        _writer = new StreamWriter(stream, PlainUtf8, leaveOpen: true);
    }

    public override void Flush()
    {
        // A flush between two values of a scope splits them into two runs, and the reader doesn't
        // go on to the second by itself.
        RequireText(explicitTerminator: true);
        _writer.Flush();
        base.Flush();
    }

    internal override string? BeginScope(string? name)
    {
        // The terminator keeps digits apart from the name that follows: `Bg=Play{` would otherwise
        // read as one name, `BgPlay`.
        RequireText(explicitTerminator: true);
        if (name is null)
        {
            // No scope is opened, so no EndScope may follow.
            _writer.Write('~');
            return null;
        }

        for (var i = 0; i < name.Length; i++)
        {
            // These characters would end the name when it is read, so they are escaped. A quote
            // matters only at the start.
            if (name[i] is '\\' or '{' or '~' or '}' or ',' or ':' or '=' || (i == 0 && name[i] == '"'))
                _writer.Write('\\');
            _writer.Write(name[i]);
        }

        _writer.Write('{');
        return name;
    }

    internal override void EndScope(string name)
    {
        // The closing brace ends the digits, so the terminator is left out.
        RequireText(explicitTerminator: false);
        _writer.Write('}');
    }

    public override int GetRemainingBytes() => 0;

    public override bool Serialize(ref bool value) => Put(ref value);
    public override bool Serialize(ref sbyte value) => Put(ref value);
    public override bool Serialize(ref byte value) => Put(ref value);
    public override bool Serialize(ref short value) => Put(ref value);
    public override bool Serialize(ref ushort value) => Put(ref value);
    public override bool Serialize(ref int value) => Put(ref value);
    public override bool Serialize(ref uint value) => Put(ref value);
    public override bool Serialize(ref float value) => Put(ref value);

    public override bool Serialize(ref string? value)
    {
        // A null comes back as an empty string.
        RequireBinary().Write(value ?? "");
        return false;
    }

    private bool Put<T>(ref T value) where T : unmanaged
    {
        RequireBinary().Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));
        return false;
    }

    private BinaryWriter RequireBinary()
    {
        _isInRun = true;
        return _binary;
    }

    /// <summary>Writes out the values that were collected since the last scope began or ended.</summary>
    private void RequireText(bool explicitTerminator)
    {
        if (!_isInRun)
            return;
        _isInRun = false;
        Base64ToWriter(_memStream, _writer, explicitTerminator);
        // This also moves the position back to 0, so the next run starts with an empty buffer.
        _memStream.SetLength(0);
    }
}
