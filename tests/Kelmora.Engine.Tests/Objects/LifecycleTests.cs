namespace Kelmora.Engine.Tests.Objects;

public sealed class LifecycleTests
{
    private sealed class Recorder : Component
    {
        public static readonly List<string> Calls = [];
        protected override void OnCreate() => Calls.Add($"{Name} create");
        protected override void OnEnable() => Calls.Add($"{Name} enable");
        protected override void OnFirstFrame() => Calls.Add($"{Name} first");
        protected override void OnFrame() => Calls.Add($"{Name} frame");
        protected override void OnAfterFrame() => Calls.Add($"{Name} after");
        protected override void OnDisable() => Calls.Add($"{Name} disable");
        protected override void OnDestroy() => Calls.Add($"{Name} destroy");
    }

    [Fact]
    public void A_tree_wakes_whole_lives_and_leaves()
    {
        Clock.Use(new ManualClock());
        Recorder.Calls.Clear();
        var parent = new SceneObject("parent");
        parent.Add<Recorder>();
        new SceneObject("child", parent).Add<Recorder>();
        Assert.Empty(Recorder.Calls);

        Scenes.Create("test").Add(parent);
        FrameLoop.Step();
        parent.Destroy();
        Assert.False(parent.IsAlive());
        FrameLoop.Step();

        Assert.Equal([
            "parent create", "child create", "parent enable", "child enable",
            "parent first", "child first", "parent frame", "child frame", "parent after", "child after",
            "parent disable", "child disable", "parent destroy", "child destroy"], Recorder.Calls);
        Scenes.Clear();
    }
}
