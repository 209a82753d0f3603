namespace Kelmora.Tests.Game;

public sealed class UpdatesTests
{
    private sealed class Call(List<string> calls, string name, Action? then = null) : IUpdatable, IInvokable
    {
        public void OnUpdate()
        {
            calls.Add(name);
            then?.Invoke();
        }

        public void OnInvoke() => OnUpdate();
    }

    [Fact]
    public void Callbacks_are_neither_skipped_nor_called_twice_while_others_come_and_go()
    {
        var calls = new List<string>();
        var list = new Updatables();
        Updatables.Reference first = default, second = default;
        first = list.Register(0, new Call(calls, "first"));
        second = list.Register(0, new Call(calls, "second", () =>
        {
            list.Register(-1, new Call(calls, "late but early"));
            list.Register(0, new Call(calls, "joined"));
            first.Dispose();
            second.Dispose();
            second.Dispose();
        }));
        list.Register(0, new Call(calls, "broken", () => throw new InvalidOperationException("expected")));
        list.Register(5, new Call(calls, "last"));

        list.Invoke();
        Assert.Equal(["first", "second", "broken", "joined", "last"], calls);

        calls.Clear();
        list.Invoke();
        Assert.Equal(["late but early", "broken", "joined", "last"], calls);
    }

    [Fact]
    public void A_deferred_call_is_made_once_and_may_be_requested_again_from_within()
    {
        var calls = new List<string>();
        var set = new Invokables();
        Call? again = null;
        again = new Call(calls, "again", () => set.RequieInvoke(again!));
        Assert.True(set.RequieInvoke(again));
        Assert.False(set.RequieInvoke(again));

        set.InvokeSet();
        Assert.Equal(["again"], calls);
        set.InvokeSet();
        Assert.Equal(["again", "again"], calls);
    }
}
