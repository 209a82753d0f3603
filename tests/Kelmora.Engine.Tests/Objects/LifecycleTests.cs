/*
 * Pins down which callbacks a component gets, in which order, and what happens when a callback
 * itself changes the world. The tests add Recorder components, which note each callback as text in
 * a static list, and may set Recorder.Do to act in the middle of one. They then step the world
 * frame by frame and compare Recorder.Take(), which also empties the list, with the expected
 * sequence. A call to Take() whose result is dropped just discards the calls of the preparation.
 */
namespace Kelmora.Engine.Tests;

public sealed class LifecycleTests : IDisposable
{
    private readonly TestWorld _world = new();

    public LifecycleTests()
    {
        // Recorder keeps its list and action in static fields that outlive a test, so both are
        // reset before each one.
        Recorder.Do = null;
        Recorder.Take();
    }

    public void Dispose()
    {
        Recorder.Do = null;
        _world.Dispose();
    }

    [Fact]
    public void A_scene_is_built_completely_before_it_wakes_and_is_then_updated_and_unloaded()
    {
        Scenes.Register("guid", 3, BuildFamily);
        var loading = Scenes.Load(3)!;
        loading.Completed += operation => Recorder.Calls.Add(operation.Scene.IsLoaded ? "loaded" : "?");
        // Load only queues the work: not even a constructor has run until the next step.
        Assert.Equal("", Recorder.Take());

        _world.Step();
        // The fourth "construct" is the component on "off". Its object is inactive, so it is built
        // but gets no further call, not even "destroy" at the unloading.
        Assert.Equal(
            "construct, construct, construct, construct, "
            + "create a, create a1, create b, enable a, enable a1, enable b, loaded, "
            + "first a, first a1, first b, frame a, frame a1, frame b, after a, after a1, after b", Recorder.Take());

        var unloading = Scenes.Unload(loading.Scene)!;
        Assert.False(loading.Scene.IsLoaded);
        Assert.Equal("", Recorder.Take());
        _world.Step();
        Assert.True(unloading.IsDone);
        // One root with its children is disabled and destroyed before the next root begins, unlike
        // the waking, where the whole scene is created before anything is enabled.
        Assert.Equal("disable a, disable a1, destroy a, destroy a1, disable b, destroy b", Recorder.Take());
        Assert.Empty(_world.Log.Errors);

        static void BuildFamily(Scene scene)
        {
            var a = scene.Add("a");
            a.Add<Recorder>();
            new SceneObject("a1", a).Add<Recorder>();
            new SceneObject("off", a) { Active = false }.Add<Recorder>();
            scene.Add("b").Add<Recorder>();
        }
    }

    [Fact]
    public void Each_callback_reaches_components_by_order_number_and_then_by_creation()
    {
        // Added out of order on purpose: the numbers are 5, 0, -5 and 0, so only "a" and "b" fall
        // back on their order of creation.
        _world.Add<LateRecorder>("late");
        _world.Add<Recorder>("a");
        _world.Add<EarlyRecorder>("early");
        _world.Add<Recorder>("b");
        _world.Step();
        Recorder.Take();
        _world.Step();
        Assert.Equal("frame early, frame a, frame b, frame late, after early, after a, after b, after late", Recorder.Take());
    }

    [Fact]
    public void A_copy_made_in_a_callback_wakes_within_it_and_is_in_its_place_before_it_is_drawn()
    {
        var template = new SceneObject("copy");
        template.Add<EarlyRecorder>();
        Recorder.Do = (recorder, call) =>
        {
            if (recorder.Name == "maker" && call is "create" or "frame")
                Template.Instantiate(template, recorder.SceneObject);
        };
        var maker = _world.Add<Recorder>("maker");
        // The first "construct" is the template, which does not wake. The copy goes through its
        // own create and enable inside the maker's create, hence before the maker is enabled.
        Assert.Equal("construct, construct, create maker, construct, create copy, enable copy, enable maker", Recorder.Take());

        Recorder.Do = (recorder, call) =>
        {
            if (recorder == maker && call == "frame")
                Template.Instantiate(template, recorder.SceneObject);
        };
        _world.Step();
        // The copy made in the maker's frame call has missed this frame's pass, but it still gets
        // "first" and "after" in the same frame. The order number -5 puts both copies before the
        // maker.
        Assert.Equal("first copy, first maker, frame copy, frame maker, construct, create copy, enable copy, "
            + "first copy, after copy, after copy, after maker", Recorder.Take());
        Recorder.Do = null;
        _world.Step();
        Assert.Equal("frame copy, frame copy, frame maker, after copy, after copy, after maker", Recorder.Take());
    }

    [Theory]
    [InlineData("create", "create a")]
    [InlineData("enable", "create a, enable a, disable a")]
    [InlineData("first", "create a, enable a, first a, disable a")]
    [InlineData("frame", "create a, enable a, first a, frame a, disable a")]
    [InlineData("after", "create a, enable a, first a, frame a, after a, disable a")]
    public void A_component_that_switches_itself_off_gets_none_of_the_calls_that_would_have_followed(string when, string calls)
    {
        // The four ways must give the same calls, except that the last two also end in "destroy
        // a".
        foreach (var turnOff in new Action<Recorder>[] { a => a.Enabled = false, a => a.SceneObject.Active = false, a => a.SceneObject.Destroy(),
            a => a.Destroy() })
        {
            Recorder.Do = (recorder, call) =>
            {
                if (call == when)
                    turnOff(recorder);
            };
            var a = _world.Add<Recorder>("a");
            // The second frame shows that no call arrives late.
            _world.Step(2);
            // "disable a" is part of the expected calls only if the component had been enabled, so
            // it is missing for "create".
            Assert.Equal("construct, " + calls + (a.IsAlive() ? "" : ", destroy a"), Recorder.Take());
            a.SceneObject.DestroyNow();
            Recorder.Take();
        }
    }

    [Theory]
    [InlineData("create")]
    [InlineData("enable")]
    [InlineData("first")]
    [InlineData("frame")]
    [InlineData("after")]
    [InlineData("disable")]
    [InlineData("destroy")]
    public void A_callback_of_a_scene_may_replace_the_scene(string when)
    {
        Scenes.Register("old", 0, scene =>
        {
            var a = scene.Add("a");
            a.Add<Recorder>();
            new SceneObject("b", a).Add<Recorder>();
            scene.Add("c").Add<Recorder>();
        });
        Scenes.Register("new", 1, scene => scene.Add("new").Add<Recorder>());
        var gone = "";
        Recorder.Do = (recorder, call) =>
        {
            if (recorder.Name != "b" || call != when)
                return;
            // Cleared first, so the callbacks that ReplaceAll sets off do not replace the scene
            // again; emptying the list leaves just those callbacks for "gone".
            Recorder.Do = null;
            Recorder.Calls.Clear();
            Scenes.ReplaceAll(1);
            gone = Recorder.Take();
            // Exceptions from frame callbacks are logged and not passed on, so the check for an
            // empty error log at the end is needed to notice a failure here.
            Assert.False(recorder.IsAlive());
        };
        var old = Scenes.Load(0)!;
        _world.Step();
        // For "disable" and "destroy" it is this unloading that sets off the replacement; in the
        // other cases it happened in the step before.
        Scenes.Unload(old.Scene);
        _world.Step(2);

        // All components that had woken are disabled and destroyed, in this order and once, before the call returns.
        foreach (var name in (string[])["a", "b", "c"])
        {
            // At most once, not exactly once: "c" has not woken when "b" is in "create", and calls
            // made before the list was emptied are missing. For "destroy", "a" is already through
            // with both.
            Expect.AtMost(Count(gone, "disable " + name), 1);
            Expect.AtMost(Count(gone, "destroy " + name), 1);
            if (gone.Contains("disable " + name))
                Expect.Less(gone.IndexOf("disable " + name), gone.IndexOf("destroy " + name));
        }
        Assert.Matches("destroy [ac]", gone);
        var after = Recorder.Take();
        // The comma or end after the letter keeps words such as "after" and "create" from matching
        // as names.
        Assert.DoesNotMatch(" [abc](,|$)", after);
        // The new scene is constructed only after ReplaceAll has returned, as "gone" took the
        // calls up to there.
        Assert.StartsWith("construct, create new, enable new, first new, frame new, after new", after);
        Assert.Equal("new", Scenes.Loaded.Single().Roots.Single().Name);
        Assert.Empty(_world.Log.Errors);

        // Splitting at n occurrences gives n + 1 pieces.
        static int Count(string text, string part) => text.Split(part).Length - 1;
    }

    [Fact]
    public void Destroyed_objects_count_as_gone_at_once_but_get_their_last_calls_at_the_end_of_the_frame()
    {
        var parent = _world.Add<Recorder>("parent");
        var child = new SceneObject("child", parent.SceneObject).Add<Recorder>();
        _world.Step();
        Recorder.Take();

        parent.SceneObject.Destroy();
        // Disabling happens within Destroy(); "destroy" follows in the next step.
        Assert.Equal("disable parent, disable child", Recorder.Take());
        Assert.False(parent.IsAlive() || child.IsAlive() || child.SceneObject.IsAlive() || child.Transform.IsAlive());
        Assert.Null(Scenes.FindObject("child"));
        // Changes to a destroyed object are ignored without an error: no callback comes, the
        // position stays zero, and a second Destroy() adds no second "destroy".
        child.SceneObject.Active = false;
        child.Transform.LocalPosition = Vector3.One;
        parent.SceneObject.Destroy();
        Assert.Equal(("child", Vector3.Zero), (child.Name, child.Transform.Position));
        // An object put under a destroyed parent is constructed but counts as gone at once, and
        // gets neither "create" nor "destroy".
        var late = new SceneObject("late", parent.SceneObject).Add<Recorder>();
        Assert.Equal("construct", Recorder.Take());
        Assert.False(late.IsAlive());

        _world.Step();
        Assert.Equal("destroy parent, destroy child", Recorder.Take());
        Assert.Empty(_world.Scene.Roots);
    }

    [Fact]
    public void A_component_that_throws_is_logged_and_the_others_go_on()
    {
        _world.Add<Recorder>("a");
        _world.Add<Recorder>("b");
        // Set after both have woken, so that only the frame callbacks throw.
        Recorder.Do = (recorder, _) =>
        {
            if (recorder.Name == "a")
                throw new InvalidOperationException("broken");
        };
        Recorder.Take();
        _world.Step(2);
        Assert.Equal("first a, first b, frame a, frame b, after a, after b, frame a, frame b, after a, after b", Recorder.Take());
        // One "first", two "frame" and two "after" calls of "a" make 5 errors; "first" is not
        // tried again although it threw.
        Assert.Equal(5, _world.Log.Errors.Count(text => text.Contains("broken")));
    }

    [Fact]
    public void Components_that_leave_and_join_during_a_frame_cost_the_others_no_call()
    {
        var all = Enumerable.Range(0, 5).Select(i => _world.Add<Recorder>(i.ToString())).ToArray();
        _world.Step();
        Recorder.Do = (recorder, call) =>
        {
            if ((recorder.Name, call) != ("1", "frame"))
                return;
            // Chained assignments run from right to left, which gives the order disable 3, 1, 0.
            all[0].Enabled = all[1].Enabled = all[3].Enabled = false;
            all[3].Enabled = true;
        };
        Recorder.Take();
        _world.Step();
        // 3 left and came back before its turn, so it keeps its frame call and gets no second
        // "first". 0 and 1 stay off and lose only "after".
        Assert.Equal("frame 0, frame 1, disable 3, disable 1, disable 0, enable 3, frame 2, frame 3, frame 4, after 2, after 3, after 4", Recorder.Take());
    }

    [Fact]
    public void Closing_the_program_loses_the_focus_first()
    {
        _world.Add<Recorder>("a");
        Recorder.Take();
        FrameLoop.TellQuit();
        Assert.Equal("blur a, quit a", Recorder.Take());
    }
}
