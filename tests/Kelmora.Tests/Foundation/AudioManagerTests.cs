/*
 * Plays bundles of generated clips through an AudioManager and checks choice, timing, pitch,
 * volume and the handles that Play returns. The constructor adds the manager to the test world
 * before each test; bundles are not given it, yet they need it in order to sound. Sounds progress
 * as the tests advance the world with Step, Run or RunUntil.
 */
using Kelmora.Engine.Sound;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class AudioManagerTests : TestWorld
{
    private readonly AudioManager _manager;

    public AudioManagerTests() => _manager = Add<AudioManager>();

    [Fact]
    public void The_same_clip_is_never_heard_twice_in_a_row()
    {
        var bundle = new AudioClipBundle { Clips = [Clip(0.01f), Clip(0.01f), Clip(0.01f)] };
        var heard = new List<AudioClip?>();
        for (var i = 0; i < 50; i++)
        {
            heard.Add(bundle.Play().Instance!.Source.Clip);
            Assert.False(bundle.Play().IsValid); // a bundle plays only once a moment
            // These frames let the short clip end and the bundle become playable again before the
            // next round.
            Step(3);
        }

        Assert.Equal(3, heard.Distinct().Count());
        Assert.DoesNotContain(heard.Zip(heard.Skip(1)), pair => pair.First == pair.Second);
        // One child after fifty plays shows that the finished source was used again instead of a
        // new one being made.
        Assert.Single(_manager.Transform);
    }

    [Fact]
    public void A_sound_out_of_hearing_does_not_silence_one_that_is_heard()
    {
        Add<AudioListener>();
        _manager.AudioSourcePrefab = Add<AudioSource>();
        var bundle = new AudioClipBundle { Clips = [Clip(0.1f)], MinimumPlayInterval = 2 };
        // This play is too far away to be heard and must not start the interval of two seconds. If
        // it did, the nearer play right after it would be refused.
        bundle.Begin().SetPosition(new Vector3(200, 0, 0)).Play();
        Assert.True(bundle.Begin().SetPosition(new Vector3(20, 0, 0)).Play().IsValid);
    }

    [Fact]
    public void Quick_successions_climb_in_pitch()
    {
        // A play within 0.5 seconds of the last one adds 0.4 to the pitch: 1, 1.4, 1.8, and then 2
        // instead of 2.2, because the pitch is capped.
        var bundle = new AudioClipBundle { Clips = [Clip(0.01f)], PitchUp = 0.4f, PitchUpCooldown = 0.5f };
        var pitches = new List<float>();
        for (var i = 0; i < 4; i++)
        {
            pitches.Add(bundle.Play().Pitch);
            Run(0.4);
        }

        // Together with the 0.4 seconds at the end of the loop this makes 0.6, longer than the
        // cooldown, so the pitch falls back to 1.
        Run(0.2);
        pitches.Add(bundle.Play().Pitch);
        Assert.Equal([1, 1.4f, 1.8f, 2, 1], pitches, (a, b) => Math.Abs(a - b) < 1e-5f);
    }

    [Fact]
    public void A_prefix_and_a_suffix_sound_before_and_after_their_bundle()
    {
        // The lengths differ so that the end times tell the clips apart. After the delay of 0.1
        // the prefix runs until 0.3; then the bundle's own clip runs until 0.6 and the concurrent
        // one until 0.4; the suffix follows from 0.6 to 0.7.
        var (before, own, after) = (Clip(0.2f), Clip(0.3f), Clip(0.1f));
        var bundle = new AudioClipBundle
        {
            Clips = [own],
            Prefix = new AudioClipBundle { Clips = [before] },
            Concurrent = new AudioClipBundle { Clips = [Clip(0.1f)], Volume = new(0.5f) },
            Postfix = new AudioClipBundle { Clips = [after] },
        };
        var ended = new List<(AudioClip? Clip, double Time)>();
        var start = Time.Seconds;
        bundle.Begin().MultiplyVolume(0.5f).Play(0.1f);
        var sources = _manager.Transform.Select(child => child.SceneObject.Get<AudioSource>()!).ToList();
        // The factor of the play reaches the attached bundles too, and multiplies with their own
        // volume: 0.5 × 0.5 = 0.25 for the concurrent one. The four sources exist as soon as Play
        // returns, before their sounds begin.
        Assert.Equal([0.5f, 0.25f, 0.5f, 0.5f], sources.Select(source => source.Volume));

        var playing = sources.ToList();
        RunUntil(() =>
        {
            // The copy is needed because the loop removes from the list. A source that still waits
            // for its start must count as playing, or it would be noted as ended too early.
            foreach (var source in playing.Where(source => !source.IsPlaying).ToList())
            {
                ended.Add((source.Clip, Time.Seconds - start));
                playing.Remove(source);
            }

            return playing.Count == 0;
        });
        Assert.Equal([before, bundle.Concurrent.Clips[0], own, after], ended.Select(end => end.Clip));
        Assert.Equal([0.3, 0.4, 0.6, 0.7], ended.Select(end => end.Time), (a, b) => Math.Abs(a - b) < 0.05);
    }

    [Fact]
    public void A_handle_steers_its_own_play_only()
    {
        var bundle = new AudioClipBundle { Clips = [Clip(0.05f)] };
        var completed = 0;
        var old = bundle.Play();
        old.OnCompleted(() => completed++);
        RunUntil(() => completed == 1);
        Assert.True(old.IsComplete);
        old.OnCompleted(() => completed = -100); // too late: the callback would otherwise hear of the end of the next sound

        var present = bundle.Begin().SetLooping(true).SetPosition(new Vector3(1, 2, 3)).Play();
        // The new sound runs on the same instance as the finished one. The old handle therefore
        // points at a live sound, and its volume, fade and stop must all come to nothing.
        Assert.Same(old.Instance, present.Instance);
        old.Volume = 0.1f;
        old.FadeOut(100);
        old.Stop();
        // Six times the length of the clip, so only looping can keep the sound alive.
        Run(0.3);
        Assert.False(present.IsComplete);
        Assert.Equal((1, new Vector3(1, 2, 3)), (present.Volume, present.Instance!.Source.Transform.Position));

        present.OnCompleted(() => completed++);
        // The rate is per second: from volume 1 the fade takes 0.5 seconds. The sound is still
        // there after 0.45 and gone after 0.55, and a completed fade calls the callback.
        present.FadeOut(2);
        Run(0.45);
        Assert.Equal((1, false), (completed, present.IsComplete));
        Run(0.1);
        Assert.Equal((2, true), (completed, present.IsComplete));

        var stopped = bundle.Play();
        stopped.OnCompleted(() => completed++);
        // Stopping by hand does not call the callback, so the count stays at 2.
        stopped.Stop();
        Step(2);
        Assert.Equal(2, completed);
    }

    [Fact]
    public void The_end_of_a_sound_may_start_the_first_of_another_group()
    {
        // The group of its own makes the manager meet this group for the first time inside a
        // completion callback. Errors logged on the way fail the test even if the sound starts.
        var next = new AudioClipBundle { Clips = [Clip(0.05f)], Mixer = new AudioMixer().AddGroup("Other") };
        var play = AudioManager.PlayInstance.Invalid;
        new AudioClipBundle { Clips = [Clip(0.05f)] }.Play().OnCompleted(() => play = next.Play());
        RunUntil(() => play.IsValid);
        Assert.Empty(Log.Errors);
    }

    [Fact]
    public void Missing_sounds_are_silent()
    {
        AudioClipBundle? none = null;
        // Both calls on the null bundle must work without a check by the caller, and a bundle
        // without clips gives an invalid handle.
        Assert.False(none.PlayOrNull() || none.Begin().Play().IsValid || new AudioClipBundle().Play().IsValid);
        // Nothing is asserted here: the call only has to get through without a result sound being
        // set.
        _manager.PlayResultSound(true);
        _manager.SceneObject.DestroyNow();
        Assert.False(new AudioClipBundle { Clips = [Clip(1)] }.Play().IsValid);
    }

    /// <summary>
    /// The samples stay zero, so a clip is silence whose only property of interest is its length.
    /// </summary>
    private static AudioClip Clip(float seconds) =>
        new("test", new float[(int)(seconds * SoundMixer.SampleRate)]);
}
