namespace Kelmora.Foundation;

/// <summary>
/// An open scope of a save document, through which an object writes or reads itself in one method. When the document
/// has no such scope, the handle is invalid and all calls do nothing; so older documents may lack it. Dispose each
/// scope once, in the reverse order of opening.
/// </summary>
/// <remarks>
/// All handles of a document read and write at the same position, in the innermost open scope. Opening a scope ends the
/// values in front of it, so serialise those first.
/// </remarks>
public struct JBScope : ISerializer, IDisposable
{
    public JBScope(JsonBinary jBin) => JBin = jBin;

    public JBScope(JsonBinary jBin, string? name)
    {
        Name = jBin.BeginScope(name);
        JBin = Name is null ? null : jBin;
    }

    /// <summary>The name of the scope; null for the top level and for an invalid handle.</summary>
    public string? Name { get; }

    public JsonBinary? JBin { get; private set; }

    [MemberNotNullWhen(true, nameof(JBin))]
    public readonly bool IsValid => JBin is not null;

    public readonly bool IsReading => IsValid && JBin.IsReading;
    public readonly bool IsWriting => IsValid && JBin.IsWriting;

    /// <summary>
    /// True only for an invalid handle. <see cref="CanReadOrWrite"/> tells whether more values follow.
    /// </summary>
    public readonly bool IsAtEnd => !IsValid || JBin.IsAtEnd;

    public readonly uint Version => JBin?.Version ?? 0;

    public readonly JBScope CreateScope(string? name) => IsValid ? new JBScope(JBin, name) : default;

    /// <summary>
    /// Writes a scope with this name, or reads the next scope, whatever its name. For lists whose elements are
    /// scopes, named by their keys.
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

    /// <summary>
    /// True when writing, or when at least <paramref name="bytes"/> more bytes of values can be read here.
    /// </summary>
    public readonly bool CanReadOrWrite(int bytes = 1) =>
        IsValid && (IsWriting || GetRemainingBinaryLength() >= bytes);

    /// <summary>Like <c>Serialize</c>, but leaves the value unchanged when the document has none here.</summary>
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
