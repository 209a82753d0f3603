namespace Kelmora.Rendering;

public partial class TextureBundleGenerator
{
    private static readonly char[] Separators = ['/', '\\'];

    /// <summary>
    /// Resolves "." and ".." in the folders of a path, from its end on. Stops at the first dot that belongs to a name, so it only
    /// tidies paths from authors, and must not be used to check a path.
    /// </summary>
    public static string RepairPath(string path)
    {
        if (path.Length <= 1)
            return path;

        for (var from = path.Length - 1; from != 0;)
        {
            var last = path.LastIndexOf('.', from);
            if (last <= 0)
                return path;

            var before = last;
            while (before >= 0 && path[before] == '.')
                before--;

            if (before <= 0 || Array.IndexOf(Separators, path[before]) < 0)
                return path;

            // Two dots remove the folder before them as well.
            from = last - before == 2 ? path.LastIndexOfAny(Separators, before - 1) : before;
            if (from < 0)
                return path;

            path = path.Remove(from, last - from + 1);
            if (from >= path.Length)
                from = path.Length - 1;
        }

        return path;
    }
}
