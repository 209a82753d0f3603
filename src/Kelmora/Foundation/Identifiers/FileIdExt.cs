namespace Kelmora.Foundation;

public static class FileIdExt
{
    /// <summary>The id of objects that are never saved and never looked up.</summary>
    public const string InvalidId = "-";

    public static bool IsValidId([NotNullWhen(true)] string? fileId) =>
        !string.IsNullOrEmpty(fileId) && fileId != InvalidId;

    /// <summary>
    /// True when a save returns this id unchanged: it is plain ASCII without a zero character, and has no white space
    /// at either end. Only tests check the authored ids with this; saving accepts any id.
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
