namespace Kelmora.Engine.Animation;

/// <summary>One value of one part over the whole of a clip, in even steps.</summary>
internal sealed class ClipTrack(string path, ClipTrack.Kinds kind, Vector4[] steps)
{
    public enum Kinds { Turn, Place, Size }

    public readonly string Path = path;
    public readonly Kinds Kind = kind;

    /// <param name="share">The way through the clip, 0 to 1.</param>
    public Vector4 At(float share)
    {
        var at = Scalar.Clamp01(share) * (steps.Length - 1);
        var index = (int)at;
        if (index + 1 >= steps.Length)
            return steps[^1];
        var value = Vector4.Lerp(steps[index], steps[index + 1], at - index);
        // Steps of a turn are close enough to be joined by a straight line.
        return Kind == Kinds.Turn ? Vector4.Normalize(value) : value;
    }

    /// <summary>A part by its path, or by its name alone wherever it is.</summary>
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
