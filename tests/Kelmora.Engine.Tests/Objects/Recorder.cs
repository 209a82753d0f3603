namespace Kelmora.Engine.Tests;

/// <summary>Notes every callback, and carries out the test's action in it.</summary>
[FrameOrder(0)]
public class Recorder : Component
{
    public static readonly List<string> Calls = [];

    /// <summary>The action for each callback, called after the callback was noted.</summary>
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

    /// <summary>Returns all calls since the last time, as "create a, create b, enable a".</summary>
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
