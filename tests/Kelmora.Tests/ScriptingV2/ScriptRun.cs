using Kelmora.ScriptingV2;

namespace Kelmora.Tests.ScriptingV2;

/// <summary>A script on a clock that moves on by one second with each update.</summary>
public sealed class ScriptRun : IDisposable
{
    private readonly Func<double> _gameTime = DefaultInstructions.GameTime;
    private double _time;

    public ScriptRun() => DefaultInstructions.GameTime = () => _time;

    public TraceWords Words { get; } = new();

    public Execution Begin(string text) => new(RoutineCompiler.Compile(text, Words), Words);

    /// <summary>
    /// What happens in each update, updates separated by "|". A "." says that the script is complete; it is then ended.
    /// </summary>
    public string Trace(string text, int updates = 10) => Trace(Begin(text), updates);

    public string Trace(Execution execution, int updates = 10)
    {
        for (_time = 0; ; _time++)
        {
            execution.Update();
            if (execution.GetIsComplete())
                Words.Events.Add(".");
            if (execution.GetIsComplete() || _time + 1 >= updates)
                break;
            Words.Events.Add("|");
        }

        execution.ForceEnd();
        return string.Join(' ', Words.Events);
    }

    public void Dispose() => DefaultInstructions.GameTime = _gameTime;
}
