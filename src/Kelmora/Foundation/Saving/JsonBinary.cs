using System.IO;

namespace Kelmora.Foundation;

/// <summary>
/// A save document: a text of nested named scopes that hold little-endian values in base64url runs, such as
/// <c>R{Bg=Play{...}}</c>. Saved objects write and read themselves through the same calls, on a
/// <see cref="JBScope"/>; this is what both directions have in common.
/// </summary>
public abstract partial class JsonBinary(JsonBinary.Modes mode, Stream stream) : ISerializer, IDisposable
{
    public enum Modes
    {
        Reading,
        Writing,
    }

    public Modes Mode { get; } = mode;

    /// <summary>The document's version: set by the root when it writes it, or when it has read it.</summary>
    public uint Version { get; set; }

    public Stream Stream { get; } = stream;

    public virtual bool IsReading => Mode == Modes.Reading;
    public virtual bool IsWriting => Mode == Modes.Writing;

    /// <summary>Never true while the document is in use: missing scopes and values show in other ways.</summary>
    public virtual bool IsAtEnd => IsReading && !Stream.CanRead;

    /// <summary>A handle on the top level.</summary>
    public JBScope CreateRoot() => new(this);

    public JBScope CreateScope(string? name) => new(this, name);

    public static implicit operator JBScope(JsonBinary document) => document.CreateRoot();

    public virtual void Dispose()
    {
        Flush();
        GC.SuppressFinalize(this);
    }

    public virtual void Flush() => Stream.Flush();

    /// <summary>Opens a scope, or finds and enters it. Returns its name, or null when there is none.</summary>
    internal abstract string? BeginScope(string? name);

    internal abstract void EndScope(string name);

    /// <summary>The bytes not yet read of the values at the current position; 0 when writing.</summary>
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
