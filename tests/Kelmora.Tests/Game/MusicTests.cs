using Kelmora.Engine.Sound;

namespace Kelmora.Tests.Game;

public sealed class MusicTests : TestWorld
{
    private readonly AudioMixer _mixer = new();
    private readonly AudioMixerGroup _music;
    private readonly Settings _settings;
    private readonly AudioManagerKv _audio;

    public MusicTests()
    {
        _music = _mixer.AddGroup("Music");
        _mixer.Expose("musicVol", _music);
        _mixer.Expose("soundVol");
        _mixer.SetLevel("musicVol", -6);
        _audio = (AudioManagerKv)Scene.Add("Audio").Add(new AudioManagerKv { MusicSource = Add<AudioSource>("Music") });
        _settings = (Settings)Scene.Add("Settings").Add(new Settings { AudioMixer = _mixer });
    }

    private AudioSource Source => _audio.MusicSource!;

    private float Level => _mixer.TryGetLevel("musicVol", out var decibels) ? Settings.DbToVolume(decibels) : -1;

    private static AudioClip Clip(string name) => new(name, new float[48_000 * 10]);

    [Fact]
    public void The_players_settings_are_there_at_the_next_start()
    {
        Assert.Equal((0.501f, true, false), (MathF.Round(_settings.GetMusicVolume(), 3), _settings.GetCameraShake(), _settings.GetCameraDrag()));
        _settings.SetMusicVolume(0.5f);
        _settings.SetSoundVolume(0);
        _settings.SetCameraShake(false);
        _settings.SetCameraDrag(true);
        Assert.Equal(0.5f, Level, 3);

        var next = (Settings)Scene.Add("Next").Add(new Settings { AudioMixer = _mixer });
        Assert.Equal((0.5f, 0, false, true), (next.GetMusicVolume(), next.GetSoundVolume(), next.GetCameraShake(), next.GetCameraDrag()));
    }

    [Fact]
    public void One_track_falls_silent_before_the_next_begins()
    {
        var (first, second) = (Clip("first"), Clip("second"));
        _audio.SetMusicTrack(first, 0.4f, 0, false);
        Step();
        Assert.Equal((first, 1, true), (Source.Clip, Source.Volume, Source.IsPlaying));

        _audio.SetMusicTrack(second, 0.4f, 0, false);
        Run(0.2);
        Assert.Equal(first, Source.Clip);
        Assert.Equal(0.5f, Source.Volume, 2);
        Run(0.3);
        Assert.Equal((second, 1, true), (Source.Clip, Source.Volume, Source.IsPlaying));

        _audio.SetMusicTrack(null, 0.4f, 0, false);
        Run(0.5);
        Assert.False(Source.IsPlaying);
    }

    [Fact]
    public void A_track_goes_on_at_the_bar_where_it_was_left_but_a_battle_begins_anew()
    {
        var (land, battle) = (new AudioClip("land", new float[48_000 * 20]), new AudioClip("battle", new float[48_000 * 20]));
        (_audio.ExploreMusic, _audio.BattleMusic, Source.Loop) = (land, battle, true);
        Play(land, 12);
        Play(battle, 7);
        Play(land, 0);
        Assert.Equal(10, Source.Time, 0.1f);
        Play(battle, 0);
        Assert.Equal(0, Source.Time, 0.1f);
        _audio.StopMusic();
        Play(land, 0);
        Assert.Equal(0, Source.Time, 0.1f);

        void Play(AudioClip clip, double seconds)
        {
            _audio.SetMusicTrack(clip, 0, 0, false);
            Step();
            Run(seconds);
        }
    }

    [Fact]
    public void Pages_turn_the_music_down_over_a_while_and_up_again()
    {
        _settings.SetMusicVolume(1);
        var quiet = new AudioManagerKv.VolumeModifier(0.5f, 0);
        _audio.RegisterMusicVolumeModifier(quiet, true, 0.5f);
        Run(0.25);
        Assert.Equal(0.75f, Level, 2);
        Run(0.3);
        _audio.RegisterMusicVolumeModifier(new(1, 0.1f), true, -1);
        Assert.Equal(0.6f, Level, 2);
        _audio.RegisterMusicVolumeModifier(quiet, false, -1);
        Assert.Equal(1.1f, _audio.ComputeVolumeModifier(), 2);
    }

    [Fact]
    public void A_forced_mix_holds_until_its_last_caller_gives_it_up()
    {
        (_audio.NormalSnapshot, _audio.NoCameraSnapshot) = (_mixer.AddSnapshot("Normal"), _mixer.AddSnapshot("NoCamera", (_music, -30)));
        _audio.RegisterSnapshotEnable(_audio.NoCameraSnapshot, true);
        _audio.RegisterSnapshotEnable(_audio.NoCameraSnapshot, true);
        _audio.RegisterSnapshotEnable(_audio.NoCameraSnapshot, false);
        Assert.Same(_audio.NoCameraSnapshot, _audio.GetTopSnapshot());
        _audio.RegisterSnapshotEnable(_audio.NoCameraSnapshot, false);
        Assert.Same(_audio.NormalSnapshot, _audio.GetTopSnapshot());
    }
}
