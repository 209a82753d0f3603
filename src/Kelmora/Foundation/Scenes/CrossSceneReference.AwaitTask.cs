using System.Runtime.CompilerServices;

namespace Kelmora.Foundation;

public partial class CrossSceneReference<T>
{
    /// <summary>
    /// Awaits the loading of the scene, and gives the component, or null when the scene lacks it. While the game
    /// restarts no scene is loaded, and the awaiting code is never continued.
    /// </summary>
    public readonly struct AwaitTask(CrossSceneReference<T> reference) : INotifyCompletion
    {
        public CrossSceneReference<T> Reference { get; } = reference;

        public bool IsCompleted => !Reference.IsValid || Reference.Scene.GetScene() is { IsLoaded: true };

        public void OnCompleted(Action continuation)
        {
            // The scene may be unloaded and loaded again, but the awaiting code must continue only once.
            var waiting = continuation;
            void GoOn()
            {
                var next = waiting;
                waiting = null;
                next?.Invoke();
            }

            if (SceneLoader.Require() is not { } loader)
                return;
            var record = loader.RegisterSceneRequired(Reference.Scene, true, onSceneLoaded: (_, _) => GoOn());
            if (record.IsPending || IsCompleted)
                return;
            Log.Error($"{Reference.Scene} with {Reference.ObjectName} cannot be loaded");
            GoOn();
        }

        public T? GetResult() => Reference.GetObjectNoLoad();
    }
}
