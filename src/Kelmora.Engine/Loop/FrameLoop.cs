using Kelmora.Engine.Sound;

namespace Kelmora.Engine;

/// <summary>The steps of one frame, in their fixed order.</summary>
public static class FrameLoop
{
    private static readonly FrameList Frame = new(isAfterFrame: false);
    private static readonly FrameList AfterFrame = new(isAfterFrame: true);
    private static readonly List<Component> FirstFrame = [];
    private static bool _isFocused = true;

    // When the present frame was due to begin, by the clock's source.
    private static double _due;

    /// <summary>Turns window events into input state; called at the start of each frame.</summary>
    public static Action? ReadInput { get; set; }

    /// <summary>Lays out the interface, then draws and presents the picture.</summary>
    public static Action? Draw { get; set; }

    /// <summary>
    /// Runs one whole frame, and waits at its end to keep to the target frame rate. After a long frame, the time is
    /// simulated in several short steps and only the last is drawn, so a slow machine shows fewer pictures of the same
    /// fight.
    /// </summary>
    public static void Run()
    {
        Live(Clock.Measure(inSteps: true));
        if (Clock.TargetFrameRate <= 0)
            return;
        // Counted from when the frame really began, each late waking would lower the frame rate.
        var (now, length) = (Clock.Source.Seconds, 1d / Clock.TargetFrameRate);
        _due = Math.Clamp(_due + length, now, now + length);
        Clock.Source.WaitUntil(_due);
    }

    /// <summary>Runs one frame without waiting at its end.</summary>
    public static void Step() => Live(Clock.Measure(inSteps: false));

    /// <summary>
    /// Tells all live components that the application has gained or lost the focus, unless they already know.
    /// </summary>
    public static void TellFocus(bool focused)
    {
        if (_isFocused == focused)
            return;
        _isFocused = focused;
        Tell(focused ? static component => component.CallFocus(true) : static component => component.CallFocus(false));
    }

    /// <summary>
    /// Tells all live components that the application ends. They first get OnFocus(false), on which the game saves,
    /// even if the application had already lost the focus.
    /// </summary>
    public static void TellQuit()
    {
        _isFocused = true;
        TellFocus(false);
        Tell(static component => component.CallQuit());
        _isFocused = true;
    }

    internal static void Join(Component component)
    {
        if (!component.HadFirstFrame)
            FirstFrame.Add(component);
        if (component.Type.HasFrame)
            Frame.Join(component);
        if (component.Type.HasAfterFrame)
            AfterFrame.Join(component);
    }

    internal static void Leave(Component component)
    {
        if (component.Type.HasFrame)
            Frame.Leave(component);
        if (component.Type.HasAfterFrame)
            AfterFrame.Leave(component);
    }

    private static void Live(int steps)
    {
        MainThread.Enter();
        for (; steps > 0; steps--)
        {
            Clock.Advance();
            Guarded(ReadInput);
            Scenes.Step();
            CallFirstFrame();
            Frame.Call();
            MainThread.RunWaiting();
            Routine.StepAll();
            // A component that was added in this frame gets its OnFirstFrame before it is drawn.
            CallFirstFrame();
            AfterFrame.Call();
            if (steps == 1)
            {
                Audio.Update();
                Guarded(Draw);
            }
            Lifecycle.RemoveDestroyed();
        }
    }

    private static void CallFirstFrame()
    {
        for (var i = 0; i < FirstFrame.Count; i++)
        {
            var component = FirstFrame[i];
            if (!component.IsRunning || component.HadFirstFrame)
                continue;
            component.HadFirstFrame = true;
            if (!component.Type.HasFirstFrame)
                continue;
            try { component.CallFirstFrame(); }
            catch (Exception error) { Log.Exception(error, component); }
        }
        FirstFrame.Clear();
    }

    private static void Tell(Action<Component> call)
    {
        var all = new List<Component>();
        foreach (var root in Scenes.Persistent.Roots)
            root.GetBelow(all);
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                root.GetBelow(all);
        foreach (var component in all)
        {
            if (!component.IsLive)
                continue;
            try { call(component); }
            catch (Exception error) { Log.Exception(error, component); }
        }
    }

    private static void Guarded(Action? step)
    {
        try { step?.Invoke(); }
        catch (Exception error) { Log.Exception(error); }
    }
}
