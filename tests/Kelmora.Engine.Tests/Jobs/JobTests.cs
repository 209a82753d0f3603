/*
 * Checks that scheduled jobs run completely, in the order of their dependencies, and that handles
 * report completion and errors properly. The tests chain small job structs through JobHandle
 * values and wait with Complete on the last one. Increment does most of the checking: it compares
 * each element with the value that the round before must have left, so a batch that runs too early
 * or twice throws, and Complete hands the exception to the test. The other jobs block, sleep or
 * fail, to bring about a certain state.
 */
using System.Threading;

namespace Kelmora.Engine.Tests.Jobs;

public class JobTests
{
    [Fact]
    public void Batches_cover_the_range_once_and_follow_their_dependency()
    {
        // 10,000 is no multiple of 64 (156 * 64 = 9,984), so the end of the range is covered too,
        // where 16 elements remain.
        var values = new NativeArray<int>(10_000);
        JobHandle last = default;
        for (var round = 0; round < 20; round++)
            last = new Increment { Values = values, Expected = round }.ScheduleBatch(values.Length, 64, last);

        last.Complete();
        Assert.True(last.IsCompleted);
        Assert.All(values.AsSpan().ToArray(), value => Assert.Equal(20, value));
    }

    [Fact]
    public void A_combined_handle_waits_for_all_and_a_job_keeps_the_values_it_was_scheduled_with()
    {
        using var gate = new ManualResetEventSlim();
        var seen = new NativeArray<int>(2);
        var job = new Store { Gate = gate, Target = seen.Slice(0, 1), Value = 1 };
        var first = job.Schedule();
        // Changes the local struct after it was scheduled. If the first job shared it, both would
        // write 2 to the second element and the first would stay 0.
        job.Target = seen.Slice(1, 1);
        job.Value = 2;
        var both = JobHandle.Combine(first, job.Schedule());
        // Even a batch over no elements has to wait for its dependency.
        var after = new Increment { Values = seen.Slice(0, 0) }.ScheduleBatch(0, 1, both);

        // Certain without any timing, since both jobs wait at the closed gate.
        Assert.False(both.IsCompleted);
        Assert.False(after.IsCompleted);
        gate.Set();
        after.Complete();
        Assert.True(both.IsCompleted);
        Assert.Equal(new[] { 1, 2 }, seen.AsSpan().ToArray());
    }

    [Fact]
    public void An_exception_reaches_the_caller_that_completes_the_chain_once_and_stops_no_other_job()
    {
        var values = new NativeArray<int>(8);
        var failing = new Fail().Schedule();
        var after = new Increment { Values = values }.ScheduleBatch(8, 1, failing);
        // A default handle stands for no work, so the combination depends on the first handle
        // alone.
        var combined = JobHandle.Combine(after, default);

        Assert.Equal("no luck", Assert.Throws<InvalidOperationException>(combined.Complete).Message);
        // The exception was handed over above, so neither this handle nor the one of the failed
        // job throws again. The values show that the dependent job ran in spite of the failure.
        combined.Complete();
        failing.Complete();
        Assert.All(values.AsSpan().ToArray(), value => Assert.Equal(1, value));

        // The exception does not affect later jobs of the same kind.
        new Increment { Values = values, Expected = 1 }.ScheduleBatch(8, 1).Complete();
    }

    [Fact]
    public void Waiting_for_a_chain_that_forks_and_joins_many_times_is_quick()
    {
        using var begun = new ManualResetEventSlim();
        var last = new Nap { Begun = begun }.Schedule();
        // Each round doubles the number of paths back to the first job. A wait that followed each
        // path would take 2^27, about 134 million, walks, while there are only some 80 handles.
        for (var i = 0; i < 27; i++)
            last = JobHandle.Combine(new Increment().ScheduleBatch(0, 1, last), new Increment().ScheduleBatch(0, 1, last));

        // The first job sleeps after this signal, so Complete most likely meets a chain that is
        // still unfinished.
        Assert.True(begun.Wait(10_000, TestContext.Current.CancellationToken));
        var start = Environment.TickCount64;
        last.Complete();
        Assert.InRange(Environment.TickCount64 - start, 0, 5000);
    }

    [Fact]
    public void Scheduling_soon_allocates_no_more_memory()
    {
        var values = new NativeArray<int>(1000);
        // Keeps counting from run to run, because the values do too, and Increment checks them
        // against it.
        var round = 0;
        void Run()
        {
            for (var end = round + 50; round < end; round++)
            {
                var first = new Increment { Values = values, Expected = round }.ScheduleBatch(500, 50);
                var second = new Increment { Values = values.Slice(500, 500), Expected = round }.ScheduleBatch(500, 50);
                JobHandle.Combine(first, second).Complete();
            }
        }

        // How many records are in use at once depends on the threads, so it may take some runs until there are enough.
        var allocated = long.MaxValue;
        // Ends at the first run of 50 rounds that stays within 1000 bytes. That is 20 bytes per
        // round, less than one small object, so a single allocation in each round would be
        // noticed. Only the memory of the calling thread is counted.
        for (var run = 0; run < 20 && allocated > 1000; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Run();
            allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Assert.InRange(allocated, 0, 1000);
    }

    private struct Increment : IJobBatch
    {
        public NativeArray<int> Values;
        public int Expected;

        public readonly void Execute(int start, int count)
        {
            foreach (ref var value in Values.AsSpan(start, count))
            {
                // A second visit in the same round would find Expected + 1 and throw.
                if (value != Expected)
                    throw new InvalidOperationException("out of order");
                value++;
            }
        }
    }

    private struct Store : IJob
    {
        public ManualResetEventSlim Gate;
        public NativeArray<int> Target;
        public int Value;

        public readonly void Execute()
        {
            Gate.Wait();
            Target[0] = Value;
        }
    }

    private struct Nap : IJob
    {
        public ManualResetEventSlim Begun;

        public readonly void Execute()
        {
            Begun.Set();
            Thread.Sleep(100);
        }
    }

    private struct Fail : IJob
    {
        public readonly void Execute() => throw new InvalidOperationException("no luck");
    }
}
