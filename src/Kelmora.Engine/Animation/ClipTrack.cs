namespace Kelmora.Engine.Animation;

/// <summary>The turn, place or size of one part over a whole clip, as values in even steps.</summary>
internal sealed class ClipTrack(string path, ClipTrack.Kinds kind, Vector4[] steps)
{
    public enum Kinds { Turn, Place, Size }

    public readonly string Path = path;
    public readonly Kinds Kind = kind;

    /// <summary>The value at a share of the clip.</summary>
    /// <param name="share">From 0 at the clip's start to 1 at its end.</param>
    public Vector4 At(float share)
    {
        var at = Scalar.Clamp01(share) * (steps.Length - 1);
        var index = (int)at;
        if (index + 1 >= steps.Length)
            return steps[^1];
        var value = Vector4.Lerp(steps[index], steps[index + 1], at - index);
        // The steps are close together, so a turn between two of them needs no spherical interpolation.
        return Kind == Kinds.Turn ? Vector4.Normalize(value) : value;
    }

    /// <summary>Finds a part below an object by its path, or else by its name at any depth.</summary>
    public static Transform? Find(Transform root, string path) => root.Find(path) ?? FindBelow(root, path);

    private static Transform? FindBelow(Transform above, string name)
    {
        foreach (var child in above)
        {
            var found = child.Name == name ? child : FindBelow(child, name);
            if (found is not null)
                return found;
        }
        return null;
    }
}
