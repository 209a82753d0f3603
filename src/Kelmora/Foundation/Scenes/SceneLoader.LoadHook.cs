namespace Kelmora.Foundation;

public sealed partial class SceneLoader
{
    /// <summary>Needs a scene until it is disposed.</summary>
    public struct LoadHook : IDisposable
    {
        // Where this hook was counted: the loader may have forgotten that record since, and begun another.
        private RequiredScene? _record;

        /// <param name="enableLoad">Off: needs the scene, but does not bring it in.</param>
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
