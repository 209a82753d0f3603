namespace Kelmora.Foundation;

/// <summary>Names a scene by the guid it keeps for good; without one it names none.</summary>
public readonly struct SceneReference : IEquatable<SceneReference>
{
    private readonly string? guid;

    public SceneReference(string? guid) => this.guid = guid;

    public SceneReference(Scene scene) : this(SceneDirectory.GetSceneGuid(scene))
    {
    }

    public bool IsValid => !string.IsNullOrEmpty(guid);

    /// <summary>-1 when the scene is not in the directory.</summary>
    public int BuildIndex => IsValid ? SceneDirectory.GetSceneBuildIndex(guid) : -1;

    /// <summary>The open scene, or null.</summary>
    public Scene? GetScene() => SceneDirectory.GetSceneByGuid(guid);

    public bool Equals(SceneReference other) => guid == other.guid;
    public override bool Equals(object? obj) => obj is SceneReference other && Equals(other);
    public override int GetHashCode() => guid?.GetHashCode() ?? 0;

    public static bool operator ==(SceneReference a, SceneReference b) => a.Equals(b);
    public static bool operator !=(SceneReference a, SceneReference b) => !a.Equals(b);

    public override string ToString() => $"Scene {BuildIndex}";
}
