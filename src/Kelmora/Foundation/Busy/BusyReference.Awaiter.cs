using System.Runtime.CompilerServices;

namespace Kelmora.Foundation;

public sealed partial class BusyReference
{
    /// <summary>
    /// Awaits the first frame in which nothing more important is running. Completes at once when that is already so.
    /// </summary>
    public readonly struct Awaiter(BusyReference busy) : INotifyCompletion
    {
        private static BusyHelper? _busyHelper;

        public BusyReference Busy { get; } = busy;

        public bool IsCompleted => Busy.IsReady;

        public void GetResult()
        {
        }

        public void OnCompleted(Action continuation)
        {
            // The helper lives outside all scenes, because the wait must not end when a scene is closed.
            if (!_busyHelper.IsAlive())
                _busyHelper = Scenes.Persistent.Add(nameof(BusyHelper)).Add<BusyHelper>();
            _busyHelper.Run(AwaitRoutine(Busy, continuation));
        }

        private static IEnumerator<Wait> AwaitRoutine(BusyReference busy, Action onComplete)
        {
            while (!busy.IsReady)
                yield return Wait.Frame;
            onComplete();
        }

        /// <summary>Runs the coroutines of all waits.</summary>
        public sealed class BusyHelper : Component;
    }
}
