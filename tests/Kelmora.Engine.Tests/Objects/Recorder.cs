namespace Kelmora.Engine.Tests;

/// <summary>Writes down every callback, and does in it what the test asks for.</summary>
[FrameOrder(0)]
public class Recorder : Component
{
    public static readonly List<string> Calls = [];

    /// <summary>What to do in a callback, once it is written down.</summary>
    public static Action<Recorder, string>? Do;

    public Recorder() => Calls.Add("construct");

    protected override void OnCreate() => Record("create");
    protected override void OnEnable() => Record("enable");
    protected override void OnFirstFrame() => Record("first");
    protected override void OnFrame() => Record("frame");
    protected override void OnAfterFrame() => Record("after");
    protected override void OnDisable() => Record("disable");
    protected override void OnDestroy() => Record("destroy");
    protected override void OnFocus(bool focused) => Record(focused ? "focus" : "blur");
    protected override void OnQuit() => Record("quit");

    /// <summary>All calls since the last time, "create a, create b, enable a".</summary>
    public static string Take()
    {
        var calls = string.Join(", ", Calls);
        Calls.Clear();
        return calls;
    }

    private void Record(string call)
    {
        Calls.Add($"{call} {Name}");
        Do?.Invoke(this, call);
    }
}

[FrameOrder(-5)]
public sealed class EarlyRecorder : Recorder;

[FrameOrder(5)]
public sealed class LateRecorder : Recorder;
