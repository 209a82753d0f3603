using System.IO;

namespace Kelmora.Foundation;

/// <summary>
/// A save document: a text of nested, named scopes that hold little-endian values as base64url digits, such as
/// <c>R{Bg=Play{...}}</c>. This base class has what reading and writing have in common. Saved objects use it
/// through a <see cref="JBScope"/>.
/// </summary>
public abstract partial class JsonBinary(JsonBinary.Modes mode, Stream stream) : ISerializer, IDisposable
{
    public enum Modes
    {
        Reading,
        Writing,
    }

    public Modes Mode { get; } = mode;

    /// <summary>The version of the document. The root object sets it when it has written or read it.</summary>
    public uint Version { get; set; }

    public Stream Stream { get; } = stream;

    public virtual bool IsReading => Mode == Modes.Reading;
    public virtual bool IsWriting => Mode == Modes.Writing;

    /// <summary>True only after the stream was closed. It doesn't tell whether scopes or values are missing.</summary>
    public virtual bool IsAtEnd => IsReading && !Stream.CanRead;

    /// <summary>Returns a handle for the top level of the document.</summary>
    public JBScope CreateRoot() => new(this);

    public JBScope CreateScope(string? name) => new(this, name);

    public static implicit operator JBScope(JsonBinary document) => document.CreateRoot();

    public virtual void Dispose()
    {
        Flush();
        GC.SuppressFinalize(this);
    }

    public virtual void Flush() => Stream.Flush();

    /// <summary>
    /// Writes the start of a scope, or searches for the scope when reading. Returns its name,
    /// or null when there is none.
    /// </summary>
    internal abstract string? BeginScope(string? name);

    internal abstract void EndScope(string name);

    /// <summary>The number of bytes still to be read from the values at the current position; 0 when writing.</summary>
    public abstract int GetRemainingBytes();

    /// <returns>Whether a value was read into <paramref name="value"/>.</returns>
    public abstract bool Serialize(ref bool value);
    public abstract bool Serialize(ref sbyte value);
    public abstract bool Serialize(ref byte value);
    public abstract bool Serialize(ref short value);
    public abstract bool Serialize(ref ushort value);
    public abstract bool Serialize(ref int value);
    public abstract bool Serialize(ref uint value);
    public abstract bool Serialize(ref float value);
    public abstract bool Serialize(ref string? value);
}
