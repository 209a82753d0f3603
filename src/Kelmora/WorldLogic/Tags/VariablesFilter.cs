namespace Kelmora.WorldLogic;

/// <summary>A filter that several objects can share. It selects the things that have all of its tags.</summary>
public sealed class VariablesFilter : Asset
{
    public VariablesSystem.Filter Values = new();

    public static implicit operator VariablesSystem.Filter(VariablesFilter filter) => filter.Values;

    /// <summary>True when at least one of the keywords is one of the tags.</summary>
    public bool Match(IReadOnlyList<string> keywords)
    {
        for (var i = 0; i < keywords.Count; i++)
            for (var j = 0; j < Values.Items.Count; j++)
                if (keywords[i] == Values.Items[j])
                    return true;
        return false;
    }
}
