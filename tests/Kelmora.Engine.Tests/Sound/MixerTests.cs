using System.Diagnostics;
using System.Threading;
using Kelmora.Engine.Sound;
using static SDL.SDL3;

namespace Kelmora.Engine.Tests.Sound;

/// <summary>Reads the mixer's output, sample by sample.</summary>
public class MixerTests : IDisposable
{
    private const int Second = SoundMixer.SampleRate;

    private readonly AudioMixer _levels = new();
    private readonly AudioMixerGroup _music;
    private readonly AudioMixerGroup _sound;
    private readonly Scene _scene = Scenes.Create("Sound");

    public MixerTests()
    {
        Audio.Close();
        _music = _levels.AddGroup("Music");
        _sound = _levels.AddGroup("Sound");
        _levels.Expose("musicVol", _music);
    }

    public void Dispose()
    {
        Audio.Close();
        Scenes.Clear();
    }

    [Fact]
    public void A_voice_is_as_loud_as_its_source_and_its_group_together()
    {
        var source = Source(Flat(0.5f, Second), _music);
        source.Volume = 0.5f;
        Assert.True(_levels.SetLevel("musicVol", -6.0206f));
        source.Play();

        Assert.All(Hear(100), sample => Assert.Equal(0.125f, sample, 1e-4f));
        Assert.True(_levels.TryGetLevel("musicVol", out var level));
        Assert.Equal(-6.0206f, level);
        Assert.False(_levels.SetLevel("speechVol", 0));
    }

    [Fact]
    public void A_fade_glides()
    {
        var source = Source(Flat(0.5f, Second), null);
        source.Play();
        var heard = new List<float>();
        for (var volume = 1f; volume >= 0; volume -= 0.25f)
        {
            source.Volume = volume;
            source.Steer();
            heard.AddRange(Hear(Second / 100));
        }

        Assert.Equal(0.5f, heard[0], 1e-4f);
        Assert.Equal(0, heard[^1], 1e-3f);
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.InRange(pair.Second, pair.First - 0.001f, pair.First + 1e-5f));
    }

    [Fact]
    public void A_delayed_start_is_exact_to_the_sample()
    {
        Hear(123);
        var source = Source(Flat(0.5f, 480), null);
        source.PlayDelayed(0.1f);
        Assert.True(source.IsPlaying);

        var heard = Hear(Second / 5);
        Assert.Equal(Second / 10, Array.FindIndex(heard, sample => sample != 0));
        Assert.Equal(Second / 10 + 480 - 1, Array.FindLastIndex(heard, sample => sample != 0));
        Assert.False(source.IsPlaying);
    }

    [Theory]
    [InlineData(1, 4800)]
    [InlineData(2, 2400)]
    [InlineData(0.5f, 9600)]
    public void Pitch_shortens_and_lengthens(float pitch, int frames)
    {
        var source = Source(Flat(0.5f, 4800), null);
        source.Pitch = pitch;
        source.Play();
        var heard = Hear(Second);
        Assert.InRange(Array.FindLastIndex(heard, sample => sample != 0) + 1, frames - 1, frames);
    }

    [Fact]
    public void A_loop_has_no_seam()
    {
        const int round = 480;
        var samples = new float[round];
        for (var i = 0; i < round; i++)
            samples[i] = 0.5f * MathF.Sin(i * 2 * MathF.PI / round);
        var source = Source(new AudioClip("Sine", samples), null);
        source.Loop = true;
        source.Pitch = 1.37f;
        source.Play();

        var heard = Hear(Second / 2);
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.InRange(MathF.Abs(pair.Second - pair.First), 0, 0.01f));
        Assert.True(source.IsPlaying);
        source.Stop();
        Hear(Second / 50);
        Assert.All(Hear(100), sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void A_snapshot_comes_in_over_its_time()
    {
        var quiet = _levels.AddSnapshot("Quiet", (_sound, Decibels.Silence));
        var source = Source(Flat(0.5f, Second), _sound);
        source.Loop = true;
        source.Play();
        Hear(Second / 10);
        quiet.TransitionTo(0.3f);

        Assert.Equal(0.5f, HearSteered(source, 0.01f), 0.02f);
        Assert.Equal(0.25f, HearSteered(source, 0.15f), 0.02f);
        Assert.Equal(0, HearSteered(source, 0.16f), 0.001f);
        Assert.Equal(1, _music.GainAt(Audio.Time));
    }

    [Fact]
    public void A_world_sound_comes_from_its_side_and_fades_with_distance()
    {
        var source = Source(Flat(0.5f, Second), null);
        source.SpatialBlend = 1;
        source.Transform.Position = new Vector3(5, 0, 0);
        source.Play();
        Assert.Equal(0, Stereo(50).Max());

        _scene.Add("Ears").Add<AudioListener>();
        source.Play();
        Stereo(Second / 50);
        var near = Stereo(50);
        source.Transform.Position = new Vector3(60, 0, 0);
        source.Steer();
        Stereo(Second / 50);
        var far = Stereo(50);

        Assert.True(near[1] > near[0] * 1.5f, "a sound on the right is louder in the right ear");
        Assert.InRange(far[1], near[1] * 0.05f, near[1] * 0.5f);
    }

    [Theory]
    [InlineData(float.NaN, 0)]
    [InlineData(1, float.NaN)]
    public void A_sound_that_is_no_number_is_silent_by_itself(float volume, float place)
    {
        _scene.Add("ears").Add<AudioListener>();
        Source(Flat(0.5f, Second), null).Play();
        var broken = Source(Flat(0.5f, Second), null);
        broken.Volume = volume;
        broken.SpatialBlend = 1;
        broken.Transform.Position = new(place);
        broken.Play();
        Assert.All(Hear(100), sample => Assert.Equal(0.5f, sample, 1e-4f));
    }

    [Fact]
    public void Without_loudspeakers_sounds_end_on_time()
    {
        var clock = new ManualClock();
        var before = Clock.Source;
        Clock.Use(clock);
        Audio.Close();
        try
        {
            var source = Source(Flat(0.5f, Second), null);
            source.PlayDelayed(1);
            clock.Advance(1.9);
            Audio.Update();
            Assert.True(source.IsPlaying);
            clock.Advance(0.2);
            Audio.Update();
            Assert.False(source.IsPlaying);

            source.Play();
            Audio.Device.IsPaused = true;
            clock.Advance(60);
            Audio.Device.IsPaused = false;
            Audio.Update();
            Assert.True(source.IsPlaying);
        }
        finally
        {
            Clock.Use(before);
        }
    }

    [Fact]
    public void What_is_missed_while_the_loudspeakers_stand_still_is_left_out()
    {
        // These loudspeakers stand still for half a second after each 21 ms of sound.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        SDL_SetHint(SDL_HINT_AUDIO_DUMMY_TIMESCALE, "24"u8);
        try
        {
            using var speakers = SpeakerAudioDevice.TryOpen(Audio.Mixer)!;
            var start = Stopwatch.GetTimestamp();
            speakers.IsPaused = false;
            Assert.True(SpinWait.SpinUntil(() => Audio.Time > 2, 10_000), $"Only {Audio.Time:0.0} s of sound went by.");

            // A pause that begins during a standstill leaves out what was missed until then, but not its own time.
            Thread.Sleep(400);
            speakers.IsPaused = true;
            var heard = Audio.Time;
            Assert.InRange(Stopwatch.GetElapsedTime(start).TotalSeconds - heard, -0.25, 0.3);
            Thread.Sleep(1000);
            start = Stopwatch.GetTimestamp();
            speakers.IsPaused = false;
            SpinWait.SpinUntil(() => Audio.Time > heard, 10_000);
            Assert.InRange(Audio.Time - heard, 0, Stopwatch.GetElapsedTime(start).TotalSeconds + 0.1);
        }
        finally
        {
            SDL_ResetHint(SDL_HINT_AUDIO_DUMMY_TIMESCALE);
        }
    }

    [Fact]
    public void Two_hundred_voices_take_less_than_a_tenth_of_real_time_and_no_memory()
    {
        var clip = new ClipMaker(1, seed: 4).Noise(100, 4000, 1, new Envelope(0.1f, 0.5f, 0.4f)).Make("Noise", 0.01f);
        for (var i = 0; i < 200; i++)
        {
            var source = Source(clip, null);
            source.Loop = true;
            source.Pitch = 0.8f + i * 0.002f;
            source.Play();
        }
        var output = new float[Second / 10 * 2];
        Audio.Mixer.Mix(output);

        // Other programs may take the core away at any time, so one undisturbed round is proof enough.
        var best = TimeSpan.MaxValue;
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var round = 0; round < 10 || (best.TotalMilliseconds >= 10 && round < 300); round++)
        {
            var start = Stopwatch.GetTimestamp();
            Audio.Mixer.Mix(output);
            var took = Stopwatch.GetElapsedTime(start);
            best = took < best ? took : best;
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - allocated);
        Assert.True(best < TimeSpan.FromMilliseconds(10), $"A tenth of a second of sound took {best.TotalMilliseconds:0.0} ms.");
    }

    private static AudioClip Flat(float level, int frames)
    {
        var samples = new float[frames];
        Array.Fill(samples, level);
        return new AudioClip("Flat", samples);
    }

    private AudioSource Source(AudioClip clip, AudioMixerGroup? output)
    {
        var source = _scene.Add("Source").Add<AudioSource>();
        source.Clip = clip;
        source.Output = output;
        return source;
    }

    private static float[] Stereo(int frames)
    {
        var output = new float[frames * 2];
        Audio.Mixer.Mix(output);
        return output;
    }

    private static float[] Hear(int frames)
    {
        var stereo = Stereo(frames);
        return [.. stereo.Where((_, i) => i % 2 == 0)];
    }

    private static float HearSteered(AudioSource source, float seconds)
    {
        var last = 0f;
        for (var i = 0; i < seconds * 100; i++)
        {
            last = Hear(Second / 100)[^1];
            source.Steer();
        }
        return last;
    }
}
