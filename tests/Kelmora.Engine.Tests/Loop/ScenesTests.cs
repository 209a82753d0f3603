using Kelmora.Engine.Graphics;

namespace Kelmora.Engine.Tests;

public sealed class ScenesTests : IDisposable
{
    private readonly TestWorld _world = new();

    public void Dispose()
    {
        Scenes.SliceMilliseconds = 8;
        _world.Dispose();
    }

    [Fact]
    public void Building_is_spread_over_frames_and_nothing_is_seen_of_it_until_all_wakes()
    {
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
    public void What_cannot_start_gives_no_operation()
    {
        Assert.Null(Scenes.Load(-1));
        Assert.Null(Scenes.Load(7));
        var scene = Scenes.Create("once");
        Assert.NotNull(Scenes.Unload(scene));
        Assert.Null(Scenes.Unload(scene));
    }

    [Fact]
    public void What_was_half_built_when_the_game_starts_anew_is_gone_without_a_word()
    {
        Recorder? built = null;
        Scenes.SliceMilliseconds = 0;
        Scenes.Register("half", 0, Build);
        Scenes.Load(0);
        _world.Step();
        Recorder.Take();
        Assert.True(built.IsAlive());

        Scenes.Clear();
        Assert.False(built.IsAlive());
        Assert.Equal("", Recorder.Take());

        IEnumerable<object?> Build(Scene scene)
        {
            built = scene.Add("half").Add<Recorder>();
            yield return null;
        }
    }

    [Fact]
    public void Nothing_of_the_last_run_is_seen_in_the_next()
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
        Scenes.Load(1);
        Recorder.Do = (recorder, call) =>
        {
            // Neither an object nor a scene that the leaving ask for comes to life.
            if (call != "destroy")
                return;
            Scenes.Active.Add("late").Add<Recorder>();
            Scenes.Persistent.Add("late").Add<Recorder>();
            Scenes.Load(1);
        };
        Recorder.Take();

        Scenes.ReplaceAll(0);
        Recorder.Do = null;
        var calls = Recorder.Take().Replace("construct, ", "").Replace(", construct", "");
        Assert.Equal("disable service, destroy service, disable a, destroy a", calls);
        _world.Step();
        Assert.Equal("construct, create a, enable a, first a, frame a, after a", Recorder.Take());
        Assert.Equal(0, Scenes.Loaded.Single().Index);
    }
}
