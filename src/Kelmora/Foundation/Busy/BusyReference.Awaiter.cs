using System.Runtime.CompilerServices;

namespace Kelmora.Foundation;

public sealed partial class BusyReference
{
    /// <summary>Tests at once and then every frame, and goes on in the first frame in which the reference is ready.</summary>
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
            // Outside all scenes: a wait must not end with the scene that happened to be open.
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

        /// <summary>Carries the waits.</summary>
        public sealed class BusyHelper : Component;
    }
}
