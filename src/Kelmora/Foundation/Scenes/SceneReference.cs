namespace Kelmora.Foundation;

/// <summary>Refers to a scene by its guid, which never changes. Without a guid it refers to no scene.</summary>
public readonly struct SceneReference : IEquatable<SceneReference>
{
    private readonly string? _guid;

    public SceneReference(string? guid) => _guid = guid;

    public SceneReference(Scene scene) : this(SceneDirectory.GetSceneGuid(scene))
    {
    }

    public bool IsValid => !string.IsNullOrEmpty(_guid);

    /// <summary>The build index of the scene, or -1 when the scene isn't listed in the directory.</summary>
    public int BuildIndex => IsValid ? SceneDirectory.GetSceneBuildIndex(_guid) : -1;

    /// <summary>The scene if it is loaded, otherwise null.</summary>
    public Scene? GetScene() => SceneDirectory.GetSceneByGuid(_guid);

    public bool Equals(SceneReference other) => _guid == other._guid;
    public override bool Equals(object? obj) => obj is SceneReference other && Equals(other);
    public override int GetHashCode() => _guid?.GetHashCode() ?? 0;

    public static bool operator ==(SceneReference a, SceneReference b) => a.Equals(b);
    public static bool operator !=(SceneReference a, SceneReference b) => !a.Equals(b);

    public override string ToString() => $"Scene {BuildIndex}";
}
