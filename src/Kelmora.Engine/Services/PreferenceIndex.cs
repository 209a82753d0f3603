namespace Kelmora.Engine;

/// <summary>What the index file of the preferences holds, by key.</summary>
internal sealed class PreferenceIndex
{
    public Dictionary<string, int> Integers { get; init; } = new();
    public Dictionary<string, float> Floats { get; init; } = new();
    public Dictionary<string, string> Strings { get; init; } = new();

    /// <summary>The files of the texts too long for the index.</summary>
    public Dictionary<string, string> Files { get; init; } = new();

    /// <summary>What the content of those files adds up to, so that a damaged one is noticed.</summary>
    public Dictionary<string, string> Sums { get; init; } = new();

    public static PreferenceIndex Of(Dictionary<string, object> values)
    {
        var index = new PreferenceIndex();
        foreach (var (key, value) in values)
            switch (value)
            {
                case int number: index.Integers[key] = number; break;
                case float number: index.Floats[key] = number; break;
                case string text: index.Strings[key] = text; break;
                case PreferenceStore.LongText text:
                    index.Files[key] = text.File!;
                    if (text.Sum is not null)
                        index.Sums[key] = text.Sum;
                    break;
            }
        return index;
    }

    public Dictionary<string, object> ToValues()
    {
        var values = new Dictionary<string, object>();
        foreach (var (key, value) in Integers) values[key] = value;
        foreach (var (key, value) in Floats) values[key] = value;
        foreach (var (key, value) in Strings) values[key] = value ?? "";
        foreach (var (key, value) in Files) values[key] = new PreferenceStore.LongText { File = value ?? "", Sum = Sums.GetValueOrDefault(key) };
        return values;
    }
}
