namespace Kelmora.Foundation;

public sealed partial class SceneLoader
{
    /// <summary>Counts how often a scene is required, and tracks its loading and unloading.</summary>
    public sealed class RequiredScene(SceneReference scene)
    {
        public SceneReference Scene { get; } = scene;

        /// <summary>The number of current requirements. Never below 0.</summary>
        public int ReferenceCount { get; internal set; }

        /// <summary>The time at which the latest load or unload began, in unscaled seconds.</summary>
        public float SceneLoadBeginTime { get; internal set; }

        /// <summary>True while the scene is being loaded or unloaded.</summary>
        public bool IsPending => SceneLoader is not null;

        internal SceneOperation? SceneLoader { get; set; }
        internal List<Action<SceneReference, bool>> OnSceneLoaded { get; } = [];
        internal bool IsForgotten { get; set; }
    }
}
