using BenchmarkDotNet.Attributes;
using Kelmora.ScriptingV2;

namespace Kelmora.Benchmarks;

/// <summary>A frame of waiting scripts against as many plain virtual calls, and compiling a script of 40 lines.</summary>
[MemoryDiagnoser]
public class ScriptBenchmarks
{
    private const int Count = 1000;

    private const string FourLines = """
        int n = 0; /* how often */
        When(Time < 30 && n < 3) { Print("step " + n); Wait(2.5); n = n + 1; }
        If(n == 3) { Hold(Wait(1)) { Print("hold"); } }
        Loop(n > 0) { n = n - 1; }

        """;

    private static readonly string Script = string.Concat(System.Linq.Enumerable.Repeat(FourLines, 10));

    private readonly Execution[] _executions = new Execution[Count];
    private readonly Waiting[] _objects = new Waiting[Count];

    [GlobalSetup]
    public void Prepare()
    {
        var routine = RoutineCompiler.Compile("Wait(1000000);");
        for (var i = 0; i < Count; i++)
        {
            _executions[i] = new Execution(routine);
            _executions[i].Update();
            _objects[i] = (i % 4) switch
            {
                0 => new First(),
                1 => new Second(),
                2 => new Third(),
                _ => new Fourth(),
            };
        }
    }

    [Benchmark(Baseline = true)]
    public int VirtualCalls()
    {
        var waiting = 0;
        foreach (var thing in _objects)
            waiting += thing.Step();
        return waiting;
    }

    [Benchmark]
    public int WaitingScripts()
    {
        var waiting = 0;
        foreach (var execution in _executions)
            waiting += execution.Update() == EvaluationStates.Stalled ? 1 : 0;
        return waiting;
    }

    [Benchmark]
    public Routine? CompileFortyLines() => RoutineCompiler.Compile(Script);

    private abstract class Waiting
    {
        public abstract int Step();
    }

    // There are several kinds, because calls to a single one would be compiled away.
    private sealed class First : Waiting
    {
        public override int Step() => Engine.Clock.Now < 1_000_000 ? 1 : 0;
    }

    private sealed class Second : Waiting
    {
        public override int Step() => Engine.Clock.Now < 2_000_000 ? 1 : 0;
    }

    private sealed class Third : Waiting
    {
        public override int Step() => Engine.Clock.Now < 3_000_000 ? 1 : 0;
    }

    private sealed class Fourth : Waiting
    {
        public override int Step() => Engine.Clock.Now < 4_000_000 ? 1 : 0;
    }
}
