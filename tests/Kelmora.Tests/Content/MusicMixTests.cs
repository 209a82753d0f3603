using Kelmora.Content.Sounds;
using Kelmora.Engine.Sound;

namespace Kelmora.Tests.Content;

/// <summary>The samples that reach the loudspeakers while the music follows the mood.</summary>
public sealed class MusicMixTests : TestWorld
{
    private const int Sides = 2;
    private const int FrameSamples = SoundMixer.SampleRate / 60 * Sides;

    // The mixer distorts samples above this.
    private const float Bent = 0.8f;

    private readonly AudioManagerKv _audio;

    public MusicMixTests()
    {
        Audio.Close();
        // Only the test takes sound out of the mixer.
        Audio.Device.IsPaused = true;
        var source = Add<AudioSource>("Music");
        source.Loop = true;
        _audio = (AudioManagerKv)Scene.Add("Audio").Add(new AudioManagerKv { MusicSource = source });
        var over = Add<AudioSource>("Tune");
        over.Loop = true;
        var tunes = (MusicTune)Scene.Add("Tunes").Add(new MusicTune { Ground = source, Source = over });
        tunes.Add(Finish(Music.Base), Finish(Music.BaseTune));
        tunes.Add(Finish(Music.Explore), Finish(Music.ExploreTune));
    }

    public override void Dispose()
    {
        Audio.Close();
        base.Dispose();
    }

    [Fact]
    public void Every_mood_is_as_loud_as_the_next_and_none_falls_silent()
    {
        AudioClip[] moods = [Finish(Music.Base), Finish(Music.Explore), Finish(Music.Battle), Finish(Music.Base)];
        var before = 0f;
        foreach (var mood in moods)
        {
            _audio.SetMusicTrack(mood, 0.35f, 0, false);
            var change = Render(1);
            Assert.True(change.Max(MathF.Abs) < Bent, $"The change to {mood.Name} clips.");
            Assert.True(LongestSilence(change) < 0.5f, $"The change to {mood.Name} is silent for too long.");

            var minute = Render(60);
            Assert.True(minute.Max(MathF.Abs) < Bent, $"{mood.Name} clips.");
            Assert.True(LongestSilence(minute) < 0.1f, $"{mood.Name} falls silent.");
            var level = Decibels.FromGain(Strength(minute));
            Assert.InRange(level, -32, -20);
            Assert.True(before == 0 || MathF.Abs(level - before) < 4, $"{mood.Name} is at {level} dB after {before}.");
            before = level;
            for (var at = 0; at < minute.Length; at += minute.Length / 12)
                Assert.InRange(Decibels.FromGain(Strength(minute.AsSpan(at, minute.Length / 12))), level - 5, level + 5);
        }
    }

    [Fact]
    public void The_music_changes_each_time_it_comes_round()
    {
        const int round = 80;
        _audio.SetMusicTrack(Finish(Music.Explore), 0, 0, false);
        var (first, second) = (Render(round), Render(round));
        for (var i = 0; i < first.Length; i++)
            second[i] -= first[i];
        Assert.InRange(Decibels.FromGain(Strength(second)) - Decibels.FromGain(Strength(first)), -6, 6);
    }

    [Fact]
    public void The_bells_of_the_end_ring_over_the_music_without_drowning_it()
    {
        _audio.SetMusicTrack(Finish(Music.Base), 0, 0, false);
        var alone = Decibels.FromGain(Strength(Render(40)));
        _audio.MusicSource!.Stop();
        _audio.SetMusicTrack(Finish(Music.Base), 0, 0, false);
        var bells = Add<AudioSource>("Bells");
        bells.Clip = Finish(Music.Bells);
        bells.Play();
        var end = Render(60);
        Expect.Less(end.Max(MathF.Abs), Bent);
        Assert.InRange(Decibels.FromGain(Strength(end)) - alone, 0.5f, 6);
    }

    /// <summary>A beam hums for a whole battle, and the great lamp's for good.</summary>
    [Theory]
    [InlineData("Welder")]
    [InlineData("Searchlight")]
    [InlineData("Sunlamp")]
    [InlineData("great lamp")]
    [InlineData("hot lamp")]
    public void A_beam_stays_below_the_music(string name)
    {
        Loudness.Register();
        Assets.Register(SoundTable.Make);
        Finish(SoundTable.Ready);
        SoundTable.Fill();
        _audio.SetMusicTrack(Finish(Music.Base), 0, 0, false);
        var (beam, music) = (Strength(SoundTable.Find(name)!.Clips[0].Samples), Strength(Render(20)));
        Assert.True(beam < music, $"{Decibels.FromGain(beam)} dB, the music {Decibels.FromGain(music)} dB");
    }

    /// <summary>The listener is in the middle of all places at once, which cannot happen in the land.</summary>
    [Fact]
    public void Places_call_now_and_then_and_below_the_music()
    {
        Loudness.Register();
        Assets.Register(SoundTable.Make);
        Finish(SoundTable.Ready);
        SoundTable.Fill();
        Add<AudioListener>("Ear");
        var caller = Add<AudioSource>("Caller");
        (caller.SpatialBlend, caller.NearDistance) = (1, 40);
        var places = Scene.Add("Places").Add(new PlaceSounds
        {
            Caller = caller,
            Calls =
            [
                .. ((string[])["gull", "hinge", "owl", "drip", "branch", "hens", "sails"]).Select(static name =>
                    new PlaceSounds.Call(SoundTable.Find(name), new(20, 0, 0), 5, 10)),
                new(SoundTable.Find("bang"), new(300, 0, 0), 1, 2), new(SoundTable.Find("bang"), default, 1, 2, IsHeard: static () => false),
            ],
        });
        Assert.NotNull(places);
        var minute = Render(60);
        Expect.Less(LongestSilence(minute), 15);
        Assert.InRange(minute.Max(MathF.Abs), 0.01f, 0.12f);
        Assert.InRange(Decibels.FromGain(Strength(minute)), -60, -36);
    }

    /// <summary>Runs the game for some seconds, and returns the samples of its frames.</summary>
    private float[] Render(int seconds)
    {
        var heard = new float[seconds * SoundMixer.SampleRate * Sides];
        for (var at = 0; at < heard.Length; at += FrameSamples)
        {
            Step();
            Audio.Mixer.Mix(heard.AsSpan(at, FrameSamples));
        }
        return heard;
    }

    private static float Strength(ReadOnlySpan<float> samples)
    {
        var sum = 0d;
        foreach (var sample in samples)
            sum += sample * sample;
        return (float)Math.Sqrt(sum / samples.Length);
    }

    /// <summary>The longest time without any sound, in seconds.</summary>
    private static float LongestSilence(ReadOnlySpan<float> samples)
    {
        var (longest, run) = (0, 0);
        foreach (var sample in samples)
        {
            run = MathF.Abs(sample) < 0.001f ? run + 1 : 0;
            longest = Math.Max(longest, run);
        }
        return (float)longest / Sides / SoundMixer.SampleRate;
    }
}
