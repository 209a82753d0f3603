namespace Kelmora.Foundation;

/// <summary>
/// One open scope of a save document, through which an object writes or reads itself with one and the same
/// routine. A scope that is not there gives an invalid handle, on which nothing happens: that is how an older
/// document skips what it lacks. Dispose each scope once, in the reverse order of opening.
/// </summary>
/// <remarks>
/// The document has one position, the innermost open scope: a value serialised through any of its handles
/// goes there. Looking for a scope ends the current values, so serialise those that come before it first.
/// </remarks>
public struct JBScope : ISerializer, IDisposable
{
    public JBScope(JsonBinary jBin) => JBin = jBin;

    public JBScope(JsonBinary jBin, string? name)
    {
        Name = jBin.BeginScope(name);
        JBin = Name is null ? null : jBin;
    }

    /// <summary>The name written or found; null for the top level and for an invalid handle.</summary>
    public string? Name { get; }

    public JsonBinary? JBin { get; private set; }

    [MemberNotNullWhen(true, nameof(JBin))]
    public readonly bool IsValid => JBin is not null;

    public readonly bool IsReading => IsValid && JBin.IsReading;
    public readonly bool IsWriting => IsValid && JBin.IsWriting;

    /// <summary>True for an invalid handle only; for "no more values" ask <see cref="CanReadOrWrite"/>.</summary>
    public readonly bool IsAtEnd => !IsValid || JBin.IsAtEnd;

    public readonly uint Version => JBin?.Version ?? 0;

    public readonly JBScope CreateScope(string? name) => IsValid ? new JBScope(JBin, name) : default;

    /// <summary>
    /// Writes a scope of this name, or enters the next one whatever its name: for lists whose elements are
    /// scopes named by their keys.
    /// </summary>
    public readonly JBScope ReadScope(string? name) => CreateScope(IsReading ? null : name);

    public void Dispose()
    {
        if (Name is null || JBin is null)
            return;
        JBin.EndScope(Name);
        JBin = null;
    }

    public readonly int GetRemainingBinaryLength() => JBin?.GetRemainingBytes() ?? 0;

    /// <summary>Whether <paramref name="bytes"/> more bytes of values can be read here; always so when writing.</summary>
    public readonly bool CanReadOrWrite(int bytes = 1) =>
        IsValid && (IsWriting || GetRemainingBinaryLength() >= bytes);

    /// <summary>As <c>Serialize</c>, but leaves the value alone when the document has none here.</summary>
    public readonly bool TrySerialize(ref uint value) => CanReadOrWrite(sizeof(uint)) && Serialize(ref value);

    /// <returns>Whether a value was read into <paramref name="value"/>.</returns>
    public readonly bool Serialize(ref sbyte value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref byte value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref short value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref ushort value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref bool value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref int value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref uint value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref float value) => IsValid && JBin.Serialize(ref value);
    public readonly bool Serialize(ref string? value) => IsValid && JBin.Serialize(ref value);

    public override readonly string? ToString() => Name;
}
