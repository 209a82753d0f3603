namespace Kelmora.Foundation;

public static class FileIdExt
{
    /// <summary>The id of what is never saved or looked up.</summary>
    public const string InvalidId = "-";

    public static bool IsValidId([NotNullWhen(true)] string? fileId) =>
        !string.IsNullOrEmpty(fileId) && fileId != InvalidId;

    /// <summary>
    /// Whether a save gives this id back as it was written: plain ASCII without a zero, and no white space at
    /// either end. The content's tests hold every authored id against this; writing a save never refuses one.
    /// </summary>
    public static bool IsStorableId(string? fileId)
    {
        if (string.IsNullOrEmpty(fileId))
            return true;
        if (char.IsWhiteSpace(fileId[0]) || char.IsWhiteSpace(fileId[^1]))
            return false;
        return !fileId.AsSpan().ContainsAnyExceptInRange('\u0001', '\u007f');
    }
}
