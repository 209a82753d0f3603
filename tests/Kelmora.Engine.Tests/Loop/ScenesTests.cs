/*
 * Checks how scenes are built, shown, unloaded and replaced. A test registers a builder under an
 * index, asks for it with Load or ReplaceAll, and steps the world, since building happens during
 * frames. Recorder components note the calls they receive, and Recorder.Take returns the notes and
 * empties them, so a test calls it beforehand to drop those of its preparation. Registered scenes,
 * the time slice and global shader values are static.
 */
using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests;

public sealed class ScenesTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose()
    {
        // Some tests set the slice to 0, and the setting is static, so it would slow down loading
        // in later tests.
        Scenes.SliceMilliseconds = 8;
        _world.Dispose();
    }

    [Fact]
    public void Building_is_spread_over_frames_and_the_scene_is_seen_only_once_it_is_complete()
    {
        // Without any time to spend, a frame advances the builder by one step.
        Scenes.SliceMilliseconds = 0;
        Scenes.Register("guid", 2, Build);
        var loading = Scenes.Load(2)!;
        var toldAt = 0;
        loading.Completed += _ => toldAt = Clock.FrameCount;
        var frames = 0;
        for (; !loading.IsDone; frames++)
        {
            Assert.Null(Scenes.Find(2));
            Assert.Empty(loading.Scene.Roots);
            _world.Step();
        }
        // Three frames add one root each, and a fourth finds the end of the builder. Completion is
        // reported in that same frame.
        Assert.Equal((4, 4), (frames, toldAt));
        Assert.Equal(["0", "1", "2"], loading.Scene.Roots.Select(root => root.Name));
        Assert.Same(loading.Scene, Scenes.Find(2));

        static IEnumerable<object?> Build(Scene scene)
        {
            for (var i = 0; i < 3; i++)
            {
                scene.Add(i.ToString());
                yield return null;
            }
        }
    }

    [Fact]
    public void A_scene_that_cannot_be_loaded_or_unloaded_gives_no_operation()
    {
        Assert.Null(Scenes.Load(-1));
        Assert.Null(Scenes.Load(7));
        var scene = Scenes.Create("once");
        Assert.NotNull(Scenes.Unload(scene));
        // The first call has already taken the scene, even though no frame has run since.
        Assert.Null(Scenes.Unload(scene));
    }

    [Fact]
    public void A_half_built_scene_is_removed_silently_when_the_game_starts_anew()
    {
        Recorder? built = null;
        Scenes.SliceMilliseconds = 0;
        Scenes.Register("half", 0, Build);
        Scenes.Load(0);
        // Runs the builder up to its first yield: the component exists, but its scene is not
        // complete.
        _world.Step();
        Recorder.Take();
        Assert.True(built.IsAlive());

        Scenes.Clear();
        Assert.False(built.IsAlive());
        // The component never came to life, so it is told neither that it is disabled nor that it
        // is destroyed.
        Assert.Equal("", Recorder.Take());

        IEnumerable<object?> Build(Scene scene)
        {
            built = scene.Add("half").Add<Recorder>();
            yield return null;
        }
    }

    [Fact]
    public void Light_and_shader_values_of_the_last_run_are_reset_for_the_next()
    {
        Atmosphere.Current.AmbientSky = Color.Black;
        ShaderGlobals.SetFloat("_Rain", 1);
        ShaderGlobals.SetKeyword("NIGHT", true);
        Scenes.ReplaceAll(0);
        Assert.Equal(new Atmosphere().AmbientSky, Atmosphere.Current.AmbientSky);
        Assert.Equal(0, ShaderGlobals.Values.GetFloat("_Rain"));
        Assert.False(ShaderGlobals.HasKeyword("NIGHT"));
    }

    [Fact]
    public void Starting_anew_drops_pending_loads_and_clears_the_persistent_root_first()
    {
        Scenes.Register("a", 0, scene => scene.Add("a").Add<Recorder>());
        Scenes.Register("b", 1, scene => scene.Add("b").Add<Recorder>());
        Scenes.Persistent.Add("service").Add<Recorder>();
        Scenes.Load(0);
        _world.Step();
        // No frame follows, so this load is still pending when everything is replaced.
        Scenes.Load(1);
        Recorder.Do = (recorder, call) =>
        {
            // Objects and scenes that a component requests while it is destroyed do not come to life.
            if (call != "destroy")
                return;
            Scenes.Active.Add("late").Add<Recorder>();
            Scenes.Persistent.Add("late").Add<Recorder>();
            Scenes.Load(1);
        };
        Recorder.Take();

        Scenes.ReplaceAll(0);
        Recorder.Do = null;
        // The late components are still constructed as C# objects, in numbers that do not matter
        // here. Both patterns are needed to remove the word within the list and at its end.
        var calls = Recorder.Take().Replace("construct, ", "").Replace(", construct", "");
        Assert.Equal("disable service, destroy service, disable a, destroy a", calls);
        _world.Step();
        Assert.Equal("construct, create a, enable a, first a, frame a, after a", Recorder.Take());
        // Single also fails if a second scene is loaded, so neither of the requests for scene 1
        // has survived.
        Assert.Equal(0, Scenes.Loaded.Single().Index);
    }
}
