using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class SceneLoaderTests : TestWorld
{
    private const int UiIndex = 3;

    private static readonly SceneReference Ui = new("ui");

    private readonly List<bool> _told = [];

    public SceneLoaderTests()
    {
        SceneDirectory.Clear();
        Log.Expect("SceneDirectory");
        Texts.Add("SceneDirectory", "boot:0\r\nui: 3 \n\nnonsense\nui:7\nghost:9\nlast:4");
        Scenes.Register("ui", UiIndex, scene =>
        {
            var page = scene.Add("Page").Add<Page>();
            scene.Add(CrossSceneReferences.DefaultName).Add<CrossSceneReferences>().Items =
                [new("Page", page), new("Table", page.Transform.SceneObject.Add<Other>())];
        });
    }

    public override void Dispose()
    {
        SceneLoader.MasterDisable = false;
        SceneDirectory.Clear();
        base.Dispose();
    }

    private bool IsOpen => Ui.GetScene() is { IsLoaded: true };

    [Fact]
    public void A_bad_line_of_the_directory_hides_no_other()
    {
        Assert.Equal((3, 4, -1, -1), (Ui.BuildIndex, new SceneReference("last").BuildIndex,
            new SceneReference("nonsense").BuildIndex, default(SceneReference).BuildIndex));
        Assert.Equal(("last", null), (SceneDirectory.GetCachedSceneGuid(4), SceneDirectory.GetCachedSceneGuid(7)));
        Assert.Equal(2, Log.Errors.Count);
    }

    [Fact]
    public void A_scene_stays_open_until_its_last_hook_is_disposed()
    {
        var first = Hook();
        var second = Hook();
        Step();
        Assert.True(IsOpen);
        first.Dispose();
        first.Dispose();
        Step();
        Assert.True(IsOpen);
        second.Dispose();
        Assert.False(IsOpen);
        Step();
        Assert.Null(Ui.GetScene());
        Assert.Equal([true, true, false, false], _told);
        Assert.Contains(Log.Lines, line => line.Text.StartsWith("[SCENELOADER] 3 loaded 0.0", StringComparison.Ordinal));
    }

    [Fact]
    public void A_hook_that_comes_while_the_scene_is_unloaded_loads_it_again()
    {
        Hook().Dispose();
        Step();
        Assert.Equal([true, false], _told);
        Assert.False(IsOpen);

        // The scene is being unloaded, and is needed again.
        using var again = Hook();
        Assert.False(IsOpen);
        Step(2);
        Assert.True(IsOpen);
    }

    [Fact]
    public void A_hook_without_loading_only_keeps_the_scene_open()
    {
        var silent = new SceneLoader.LoadHook(Ui, enableLoad: false);
        Step(2);
        Assert.False(IsOpen);

        Scenes.Load(UiIndex);
        Step();
        using (Hook())
            Assert.True(IsOpen);
        Assert.True(IsOpen);
        silent.Dispose();
        Assert.False(IsOpen);
    }

    [Fact]
    public void An_old_hook_does_not_end_a_new_requirement()
    {
        var old = Hook();
        Step();
        SceneLoader.Instance!.ClearAllScenes();
        var present = Hook();
        old.Dispose();
        Step();
        Assert.True(IsOpen);
        present.Dispose();
        Assert.False(IsOpen);

        SceneLoader.Instance.RegisterSceneRequired(Ui, false);
        Step(2);
        using var last = Hook();
        Step(2);
        Assert.True(IsOpen);
    }

    [Fact]
    public void A_hook_from_before_a_restart_does_not_affect_the_new_game()
    {
        var old = Hook();
        Step();
        Scenes.Clear();
        using var present = Hook();
        Step();
        old.Dispose();
        Step();
        Assert.True(IsOpen);
    }

    [Fact]
    public void Awaiting_a_component_loads_its_scene()
    {
        var reference = new CrossSceneReference<Page>(Ui, "Page");
        Assert.Null(reference.GetObjectNoLoad());
        Assert.Equal("Page", Finish(Await(reference))!.Name);
        Assert.Same(reference.Instance, reference.ResolveObject());

        Assert.Null(Finish(Await(new CrossSceneReference<Page>(Ui, "Unknown"))));
        Assert.Null(Finish(Await(new CrossSceneReference<Page>(Ui, "Table"))));
        Assert.Null(Finish(Await(new CrossSceneReference<Page>(default, "Page"))));
        Assert.Equal(0, SceneLoader.Instance!.GetStageRequirementIndex(Ui));
    }

    [Theory]
    [InlineData("nowhere")]
    [InlineData("ghost")]
    public void Awaiting_a_missing_scene_returns_null(string guid)
    {
        _ = Ui.BuildIndex;
        var failures = Log.Errors.Count;
        Assert.Null(Finish(Await(new CrossSceneReference<Page>(new(guid), "Page"))));
        Assert.Equal(failures + 1, Log.Errors.Count);
    }

    [Fact]
    public void While_the_game_is_torn_down_no_scene_is_loaded_and_no_wait_is_resumed()
    {
        SceneLoader.MasterDisable = true;
        using var hook = Hook();
        Assert.False(hook.IsValid);
        var waiting = Await(new CrossSceneReference<Page>(Ui, "Page"));
        Step(3);
        Assert.False(waiting.IsCompleted);
        Assert.False(IsOpen);
    }

    [Fact]
    public void A_callback_is_told_of_its_component_once()
    {
        var found = new List<Page?>();
        var reference = new CrossSceneReference<Page>(Ui, "Page");
        Assert.Null(reference.ResolveObject(found.Add));
        Step(2);
        Assert.NotNull(Assert.Single(found));
        Assert.NotNull(reference.ResolveObject(found.Add));
        Assert.Equal(2, found.Count);

        found[0]!.Destroy();
        Assert.Null(reference.ResolveObject(found.Add));
        Assert.Equal(2, found.Count);
    }

    [Theory]
    [InlineData(false, "before, target, after", "own, one, two")]
    [InlineData(true, "before, one, two, after", null)]
    public void Children_move_under_another_scene(bool replace, string siblings, string? below)
    {
        var mover = new SceneObject("mover");
        _ = new SceneObject("one", mover);
        _ = new SceneObject("two", mover);
        var reparent = mover.Add<ReparentOnLoad>();
        (reparent.Parent, reparent.ReplaceParent) = ("/root/target", replace);
        Scene.Add(mover);
        Assert.Single(Log.Errors);

        var root = new SceneObject("root");
        _ = new SceneObject("before", root);
        var target = new SceneObject("target", root);
        _ = new SceneObject("own", target);
        _ = new SceneObject("after", root);
        Scenes.Create("other").Add(root);
        Step(2);

        Assert.Equal(siblings, Names(root));
        if (below is not null)
            Assert.Equal(below, Names(target));
        Assert.Equal(!replace, mover.IsAlive());
        Assert.Single(Log.Errors);

        static string Names(SceneObject parent) => string.Join(", ", parent.Transform.Select(child => child.Name));
    }

    private SceneLoader.LoadHook Hook() => new(Ui, onSceneLoaded: (_, isLoaded) => _told.Add(isLoaded));

    private static async Task<Page?> Await(CrossSceneReference<Page> reference) => await reference;

    private sealed class Page : Component;

    private sealed class Other : Component;
}
