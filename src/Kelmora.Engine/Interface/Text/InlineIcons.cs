namespace Kelmora.Engine.Interface;

/// <summary>The icons that can be shown within a text, written as <c>&lt;icon=Name&gt;</c>.</summary>
public static class InlineIcons
{
    private static readonly Dictionary<string, (Sprite Sprite, bool TakesTextColor)> Known = [];

    /// <summary>
    /// Adds or replaces an icon. With <paramref name="takesTextColor"/>, a white icon gets the colour of the text
    /// around it.
    /// </summary>
    public static void Register(string name, Sprite sprite, bool takesTextColor = true) => Known[name] = (sprite, takesTextColor);

    public static void Clear() => Known.Clear();

    internal static bool TryFind(ReadOnlySpan<char> name, [NotNullWhen(true)] out Sprite? sprite, out bool takesTextColor)
    {
        (sprite, takesTextColor) = Known.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var found) ? found : default;
        return sprite.IsAlive();
    }
}
