/*
 * Checks the ways in which game code can wait: routines that yield a Wait, tasks that await the
 * next frame, work on other threads, and waits bound to the life of a component. The tests start
 * something, step the world by hand, and compare the order of what was told, either in the list of
 * this class or by the Recorder. A routine runs on the main thread, at once up to its first yield
 * and then a piece at a time as its waits are met.
 */
namespace Kelmora.Engine.Tests;

public sealed class WaitingTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly List<string> _told = [];

    public void Dispose() => _world.Dispose();

    private sealed class Host : Component
    {
        /// <summary>
        /// Gives up waiting when Life is cancelled; the work itself is not stopped by that.
        /// </summary>
        public async Task WaitForLife(Task work) => await work.WaitAsync(Life);
    }

    private IEnumerator<Wait> Steps(SceneObject? turnOff = null)
    {
        try
        {
            _told.Add("start");
            yield return Wait.Frame;
            _told.Add("frame");
            yield return Wait.Seconds(0.5);
            _told.Add("seconds");
            // Turns off the object that runs this very routine. The code still goes on to the next
            // yield, so "end" is told, and only then does the finally block run.
            if (turnOff is not null)
                turnOff.Active = false;
            _told.Add("end");
            yield return Wait.Until(() => _told.Contains("go"));
            _told.Add("gone");
        }
        finally
        {
            _told.Add("clean");
        }
    }

    [Fact]
    public void A_routine_waits_on_the_games_clock()
    {
        var routine = _world.Add<Host>().Run(Steps());
        Assert.Equal(["start"], _told);
        _world.Step();
        Assert.Equal(["start", "frame"], _told);
        Clock.TimeScale = 0.5f;
        // At half speed the 0.5 seconds take a whole real one: 0.9 give 0.45, which is too little,
        // and the 0.2 below bring it to 0.55.
        _world.Run(0.9);
        Assert.Equal(2, _told.Count);
        _world.Run(0.2);
        Assert.Equal(["start", "frame", "seconds", "end"], _told);
        _told.Add("go");
        _world.Step();
        Assert.Equal(["gone", "clean"], _told[^2..]);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void A_routine_ends_with_its_object_and_cleans_up()
    {
        var host = _world.Add<Host>();
        host.Run(Steps());
        host.SceneObject.Active = false;
        // No frame has run since the object was turned off, so the finally block must have run at
        // once.
        Assert.Equal(["start", "clean"], _told);

        _told.Clear();
        host.SceneObject.Active = true;
        var routine = host.Run(Steps(turnOff: host.SceneObject));
        _world.Run(1);
        Assert.Equal(["start", "frame", "seconds", "end", "clean"], _told);
        Assert.True(routine.IsDone);
    }

    [Fact]
    public void Awaited_code_continues_between_the_frame_and_the_calls_after_it_in_the_order_of_waiting()
    {
        _world.Add<Recorder>("a");
        // Gets the calls of a component's first frame out of the way, so that the list below holds
        // those of an ordinary one.
        _world.Step();
        Recorder.Take();
        // Runs at once up to its await, so the order of these two lines is the order of waiting.
        Go("1", NextFrame.Awaited).Forget();
        Go("2", NextFrame.Awaited).Forget();
        MainThread.Post(() => Recorder.Calls.Add("posted"));
        _world.Step();
        Assert.Equal("frame a, 1, 2, posted, after a", Recorder.Take());

        static async Task Go(string name, NextFrame next)
        {
            await next;
            Recorder.Calls.Add(name);
        }
    }

    [Fact]
    public void Work_of_another_thread_comes_back_to_the_main_thread()
    {
        var here = Environment.CurrentManagedThreadId;
        var there = 0;
        Assert.Equal(here, _world.Finish(Work()));
        // Shows that the work really left the main thread; otherwise the check above would prove
        // nothing.
        Assert.NotEqual(here, there);

        async Task<int> Work()
        {
            await Task.Run(() => there = Environment.CurrentManagedThreadId);
            return Environment.CurrentManagedThreadId;
        }
    }

    [Fact]
    public void An_error_of_a_task_that_is_not_awaited_is_logged()
    {
        Fail().Forget();
        _world.Step(2);
        // Single also fails if the error is logged twice.
        Assert.Contains("lost", Assert.Single(_world.Log.Errors));

        static async Task Fail()
        {
            // Lets the error occur in a later frame, after Forget has returned.
            await NextFrame.Awaited;
            throw new InvalidOperationException("lost");
        }
    }

    [Fact]
    public void Waiting_ends_with_the_component_that_it_is_bound_to()
    {
        var host = _world.Add<Host>();
        // Nobody completes this source, so the wait can end only through the component.
        var waiting = host.WaitForLife(new TaskCompletionSource().Task);
        _world.Step();
        Assert.False(waiting.IsCompleted);
        host.SceneObject.Destroy();
        Assert.Throws<TaskCanceledException>(() => _world.Finish(waiting));
    }
}
