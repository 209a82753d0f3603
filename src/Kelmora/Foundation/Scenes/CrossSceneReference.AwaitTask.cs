using System.Runtime.CompilerServices;

namespace Kelmora.Foundation;

public partial class CrossSceneReference<T>
{
    /// <summary>
    /// Goes on when the scene has loaded, with the component or null. While the game restarts no scene is
    /// loaded for the old one, and what waits for it never goes on.
    /// </summary>
    public readonly struct AwaitTask(CrossSceneReference<T> reference) : INotifyCompletion
    {
        public CrossSceneReference<T> Reference { get; } = reference;

        public bool IsCompleted => !Reference.IsValid || Reference.Scene.GetScene() is { IsLoaded: true };

        public void OnCompleted(Action continuation)
        {
            // A scene may come and go again; the waiting code goes on once.
            Action? waiting = continuation;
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
