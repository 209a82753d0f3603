namespace Kelmora.Engine;

/// <summary>
/// Code that runs in steps over several frames and belongs to an object. The first step runs at once. When the object
/// is switched off or destroyed, the routine ends and its clean-up runs.
/// </summary>
public sealed class Routine
{
    private static readonly List<Routine> Running = [];

    /// <summary>
    /// Objects with routines that were just switched off or destroyed, so that the routines have to be stopped.
    /// </summary>
    internal static readonly Stack<SceneObject> Sleepers = new();

    private readonly SceneObject _host;
    private readonly IEnumerator<Wait> _steps;
    private double _since;
    private int _frame;
    private bool _isStepping;

    private Routine(SceneObject host, IEnumerator<Wait> steps)
    {
        _host = host;
        _steps = steps;
    }

    public bool IsDone { get; private set; }

    public void Stop()
    {
        if (IsDone)
            return;
        IsDone = true;
        _host.Routines?.Remove(this);
        if (!_isStepping)
            CleanUp();
    }

    internal static Routine Start(SceneObject host, IEnumerator<Wait> steps)
    {
        var routine = new Routine(host, steps);
        if (!host.IsLive)
        {
            Log.Error("A routine does not start on an object that is switched off.", host);
            routine.IsDone = true;
            steps.Dispose();
            return routine;
        }
        (host.Routines ??= []).Add(routine);
        Running.Add(routine);
        routine.Step();
        return routine;
    }

    internal static void StopOnSleepers()
    {
        while (Sleepers.TryPop(out var host))
            while (host.Routines is { Count: > 0 } routines)
                routines[^1].Stop();
    }

    /// <summary>Runs the next step of every routine that is ready; called once a frame, after OnFrame.</summary>
    internal static void StepAll()
    {
        var count = Running.Count;
        for (var i = 0; i < count; i++)
        {
            var routine = Running[i];
            if (!routine.IsDone && routine._frame < Clock.FrameCount && routine.IsReady())
                routine.Step();
        }
        Running.RemoveAll(static routine => routine.IsDone);
    }

    private bool IsReady()
    {
        try { return _steps.Current.IsOver(_since); }
        catch (Exception error)
        {
            Log.Exception(error, _host);
            Stop();
            return false;
        }
    }

    private void Step()
    {
        _isStepping = true;
        var goesOn = false;
        try { goesOn = _steps.MoveNext(); }
        catch (Exception error) { Log.Exception(error, _host); }
        _isStepping = false;
        _since = Clock.Now;
        _frame = Clock.FrameCount;
        if (IsDone)
            CleanUp();
        else if (!goesOn)
            Stop();
    }

    private void CleanUp()
    {
        try { _steps.Dispose(); }
        catch (Exception error) { Log.Exception(error, _host); }
    }
}
