using Kelmora.Content.Sounds;
using Kelmora.Engine.Sound;

namespace Kelmora.Tests.Content;

public class LoudnessTests
{
    [Theory]
    [InlineData("musicVol", new[] { 0f, 1, 1 })]
    [InlineData("soundVol", new[] { 1f, 0, 0 })]
    public void The_player_sets_the_loudness_of_music_apart_from_all_other_sounds(string level, float[] gains)
    {
        using var world = new TestWorld();
        Loudness.Register();
        Assert.True(Assets.Find<AudioMixer>("Game")!.SetLevel(level, Decibels.Silence));
        Assert.Equal(gains, Gains());
    }

    [Fact]
    public void Menus_over_the_world_dim_only_the_world()
    {
        using var world = new TestWorld();
        Loudness.Register();
        Assets.Find<AudioMixerSnapshot>("NoCamera")!.TransitionTo(0);
        Assert.Equal([1, Decibels.ToGain(-30), 1], Gains());
        Assets.Find<AudioMixerSnapshot>("Normal")!.TransitionTo(0);
        Assert.Equal([1, 1, 1], Gains());
    }

    private static float[] Gains() =>
        [.. new[] { Loudness.Music, Loudness.Sound, Loudness.Interface }.Select(name => Assets.Find<AudioMixerGroup>(name)!.GainAt(Audio.Time))];
}
