using System.Runtime.CompilerServices;

namespace Kelmora.Engine;

/// <summary>Awaiting this continues in the next frame, at the place where waiting code runs.</summary>
public readonly struct NextFrame : INotifyCompletion
{
    public static NextFrame Awaited => default;

    public NextFrame GetAwaiter() => this;
    public bool IsCompleted => false;
    public void GetResult() { }
    public void OnCompleted(Action continuation) => MainThread.PostNextFrame(continuation);
}
