using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>Which guid is which build index, from the text "SceneDirectory": one line "guid:index" for each scene.</summary>
public static class SceneDirectory
{
    private const string ResourceName = "SceneDirectory";

    private static readonly RunValue<Dictionary<string, int>?> GuidToIndex = new();

    /// <summary>-1 when the guid is not listed.</summary>
    public static int GetSceneBuildIndex(string? guid) =>
        guid is not null && Require().TryGetValue(guid, out var index) ? index : -1;

    /// <summary>The open scene of a guid, or null.</summary>
    public static Scene? GetSceneByGuid(string? guid) =>
        GetSceneBuildIndex(guid) is var index and >= 0 ? Engine.Scenes.Find(index) : null;

    /// <summary>The first guid listed for a build index, or null.</summary>
    public static string? GetCachedSceneGuid(int buildIndex)
    {
        foreach (var (guid, index) in Require())
            if (index == buildIndex)
                return guid;
        return null;
    }

    public static string? GetSceneGuid(Scene scene) => GetCachedSceneGuid(scene.Index);

    /// <summary>Reads the text anew at the next look-up, for when the content has been made afresh.</summary>
    public static void Clear() => GuidToIndex.Value = null;

    private static Dictionary<string, int> Require()
    {
        if (GuidToIndex.Value is not null)
            return GuidToIndex.Value;

        GuidToIndex.Value = [];
        foreach (var line in (Texts.Find(ResourceName) ?? "").AsSpan().EnumerateLines())
        {
            if (line.IsWhiteSpace())
                continue;
            var colon = line.IndexOf(':');
            if (colon < 0
                || !int.TryParse(line[(colon + 1)..], NumberStyles.Integer, CultureInfo.InvariantCulture, out var index)
                || !GuidToIndex.Value.TryAdd(line[..colon].ToString(), index))
                Log.Error($"{ResourceName}: the line \"{line}\" is no scene of its own.");
        }

        return GuidToIndex.Value;
    }
}
