namespace Kelmora.WorldLogic;

/// <summary>Names tags that a thing must have, all of them; shared by whoever means the same things.</summary>
public sealed class VariablesFilter : Asset
{
    public VariablesSystem.Filter Values = new();

    public static implicit operator VariablesSystem.Filter(VariablesFilter filter) => filter.Values;

    /// <summary>Whether any of the keywords is one of the tags.</summary>
    public bool Match(IReadOnlyList<string> keywords)
    {
        for (var i = 0; i < keywords.Count; i++)
            for (var j = 0; j < Values.Items.Count; j++)
                if (keywords[i] == Values.Items[j])
                    return true;
        return false;
    }
}
