namespace Kelmora.Foundation;

public sealed partial class SceneLoader
{
    /// <summary>Who needs a scene, and what is being done about it.</summary>
    public sealed class RequiredScene(SceneReference scene)
    {
        public SceneReference Scene { get; } = scene;

        /// <summary>Requirements held; never below 0.</summary>
        public int ReferenceCount { get; internal set; }

        /// <summary>When the latest load or unload was asked for, in unscaled time.</summary>
        public float SceneLoadBeginTime { get; internal set; }

        /// <summary>Whether a load or unload is under way.</summary>
        public bool IsPending => SceneLoader is not null;

        internal SceneOperation? SceneLoader { get; set; }
        internal List<Action<SceneReference, bool>> OnSceneLoaded { get; } = [];
        internal bool IsForgotten { get; set; }
    }
}
