using System.Globalization;

namespace Kelmora.Foundation;

/// <summary>
/// Finds the build index of a scene by its guid. They are listed in the text "SceneDirectory", with a line
/// "guid:index" for each scene.
/// </summary>
public static class SceneDirectory
{
    private const string ResourceName = "SceneDirectory";

    private static readonly RunValue<Dictionary<string, int>?> GuidToIndex = new();

    /// <summary>The build index of the scene with this guid, or -1 when it isn't listed.</summary>
    public static int GetSceneBuildIndex(string? guid) =>
        guid is not null && Require().TryGetValue(guid, out var index) ? index : -1;

    /// <summary>The loaded scene with this guid, or null.</summary>
    public static Scene? GetSceneByGuid(string? guid) =>
        GetSceneBuildIndex(guid) is var index and >= 0 ? Engine.Scenes.Find(index) : null;

    /// <summary>The first guid that is listed for a build index, or null.</summary>
    public static string? GetCachedSceneGuid(int buildIndex)
    {
        foreach (var (guid, index) in Require())
            if (index == buildIndex)
                return guid;
        return null;
    }

    public static string? GetSceneGuid(Scene scene) => GetCachedSceneGuid(scene.Index);

    /// <summary>
    /// Forgets the list, so that the next call reads the text again. For when the content was built anew.
    /// </summary>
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
