namespace Kelmora.Foundation;

public sealed partial class SceneLoader
{
    /// <summary>
    /// Requires a scene until it is disposed. The scene is loaded and stays loaded as long as something requires it.
    /// </summary>
    public struct LoadHook : IDisposable
    {
        // The record in which this hook was counted. The loader may have replaced it by a new record since.
        private RequiredScene? _record;

        /// <param name="enableLoad">False to keep the scene loaded if it is, but not to load it.</param>
        public LoadHook(SceneReference scene, bool enableLoad = true, Action<SceneReference, bool>? onSceneLoaded = null)
        {
            var loader = Instance.IsAlive() ? Instance : Require();
            if (loader is null)
                return;
            Scene = scene;
            if (scene.IsValid)
                _record = loader.RegisterSceneRequired(scene, true, enableLoad, onSceneLoaded);
        }

        public SceneReference Scene { get; private set; }

        public readonly bool IsValid => Scene.IsValid && Instance.IsAlive();

        public void Dispose()
        {
            if (IsValid && _record is not null)
                Release(_record);
            this = default;
        }
    }
}
