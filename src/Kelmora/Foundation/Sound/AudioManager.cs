using Kelmora.Engine.Sound;

namespace Kelmora.Foundation;

/// <summary>Plays audio bundles on a pool of reused sources, and returns a handle for each play.</summary>
public partial class AudioManager : Singleton<AudioManager>
{
    private const float HighestPitch = 2;

    public AudioClipBundle? Sound_ButtonClick;
    public AudioClipBundle? Sound_TabClick;
    public AudioClipBundle? Sound_BeginGame;
    public AudioClipBundle? Sound_UnitSelect;
    public AudioClipBundle? Sound_BuildingSelect;
    public AudioClipBundle? Sound_Success;
    public AudioClipBundle? Sound_Fail;

    public AudioMixerGroup? DefaultMixer;

    /// <summary>The source from which new ones are copied, or null.</summary>
    public AudioSource? AudioSourcePrefab;

    // One entry for each mixer group. There are only a few, so they are searched one by one.
    private readonly List<MixerSources> _sources = [];

    public PlayInstance PlayBundle(AudioClipBundle? bundle) =>
        !bundle.IsAlive() || bundle.Clips.Length == 0
            ? PlayInstance.Invalid
            : PlayBundle(bundle, GenerateParameters(bundle));

    /// <summary>
    /// Plays a bundle, together with the bundles that belong before, beside and after it. The returned handle
    /// controls the bundle's own clip. It is invalid when the bundle isn't played, for example because its
    /// last play was too recent.
    /// </summary>
    public PlayInstance PlayBundle(AudioClipBundle bundle, PlayParameters parameters, AudioClip? clip = null)
    {
        // A sound out of earshot isn't played, because it would block the next one, which may be audible.
        if (bundle.IsTooSoon || bundle is { MinimumPlayInterval: > 0, IsHeardEverywhere: false } && parameters is { Position: { } place, Looping: false }
            && AudioSourcePrefab is { } source && !Audio.IsInEarshot(place, source.FarDistance))
            return PlayInstance.Invalid;

        if (bundle.Prefix.IsAlive())
        {
            var prefix = PlayBundle(bundle.Prefix, parameters with { Looping = false });
            parameters.Delay += prefix.Instance?.Source.Clip?.Length ?? 0;
        }

        if (bundle.Concurrent.IsAlive())
        {
            var volume = parameters.Volume * bundle.Concurrent.Volume.Base;
            PlayBundle(bundle.Concurrent, parameters with { Volume = volume });
        }

        var clipId = -1;
        if (clip is null)
        {
            if (bundle.Clips.Length == 0)
                return PlayInstance.Invalid;
            clipId = SelectClip(bundle);
            clip = bundle.Clips[clipId];
        }

        var index = RequireSource(ResolveMixer(bundle), out var pool);
        var play = PlayClip(pool.Sources[index], clip, bundle.IsHeardEverywhere ? parameters with { Position = null } : parameters);
        pool.PlayCount++;
        bundle.NotifyPlayed(play, clipId);
        if (bundle.Postfix.IsAlive())
            PlayBundle(bundle.Postfix, parameters with { Looping = false, Delay = parameters.Delay + clip.Length });
        pool.ActiveSources.Add(index);
        return play;
    }

    /// <summary>Chooses the volume, pitch and delay for one play of the bundle, at random within its ranges.</summary>
    public static PlayParameters GenerateParameters(AudioClipBundle bundle)
    {
        var parameters = new PlayParameters(bundle.Volume.GetField(), bundle.Pitch.GetField(), bundle.Delay.GetField());
        if (bundle.TimeSincePlay >= 0 && bundle.TimeSincePlay < bundle.PitchUpCooldown)
            parameters.Pitch = Math.Clamp(bundle.PitchUp + bundle.LastPlayedPitch, 0, HighestPitch);
        return parameters;
    }

    public void PlayResultSound(bool result) => (result ? Sound_Success : Sound_Fail).PlayOrNull();

    public AudioMixerGroup? ResolveMixer(AudioClipBundle bundle) => bundle.Mixer ?? DefaultMixer;

    /// <summary>The number of sounds played so far in the mixer group of this bundle.</summary>
    public int CountPlays(AudioClipBundle bundle) => RequirePool(ResolveMixer(bundle)).PlayCount;

    /// <summary>Returns the index of a free source in the pool of the mixer group.</summary>
    public int RequireSource(AudioMixerGroup? mixer, out MixerSources pool)
    {
        pool = RequirePool(mixer);
        if (pool.VacantSources.TryPop(out var index))
            return index;

        var source = AudioSourcePrefab.IsAlive()
            ? Template.Instantiate(AudioSourcePrefab, SceneObject)
            : new SceneObject("ASource", SceneObject).Add<AudioSource>();
        source.Output = mixer;
        source.PlayOnEnable = false;
        pool.Sources.Add(new SourceInstance(source));
        return pool.Sources.Count - 1;
    }

    public static PlayInstance PlayClip(SourceInstance instance, AudioClip clip, PlayParameters parameters)
    {
        var source = instance.Source;
        source.Volume = parameters.Volume;
        source.Pitch = parameters.Pitch;
        source.SpatialBlend = parameters.Position is null ? 0 : 1;
        if (parameters.Position is { } position)
            source.Transform.Position = position;
        source.Loop = parameters.Looping;
        source.Clip = clip;
        source.PlayDelayed(parameters.Delay);
        instance.VolumeChangeRate = 0;
        // A callback that waits for the previous sound of this source must not be called for the new one.
        instance.OnComplete = null;
        instance.PlayCounter++;
        return new PlayInstance(instance);
    }

    /// <summary>Continues to fade sounds, and frees the sources whose play has ended.</summary>
    public void Update()
    {
        // A callback may play the first sound of another group, which adds a pool during this loop.
        for (var pool = 0; pool < _sources.Count; pool++)
            for (var i = _sources[pool].ActiveSources.Count - 1; i >= 0; i--)
                Update(_sources[pool], i);
    }

    protected override void OnFrame() => Update();

    private static void Update(MixerSources pool, int activeIndex)
    {
        var index = pool.ActiveSources[activeIndex];
        var instance = pool.Sources[index];
        if (instance.VolumeChangeRate != 0)
        {
            instance.Source.Volume =
                Scalar.Clamp01(instance.Source.Volume + instance.VolumeChangeRate * Clock.UnscaledFrameTime);
            if (instance.Source.Volume <= 0)
                instance.Source.Stop();
        }

        if (instance.Source.IsPlaying)
            return;
        pool.ActiveSources.RemoveAt(activeIndex);
        var onComplete = instance.OnComplete;
        instance.OnComplete = null;
        try
        {
            onComplete?.Invoke();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }

        pool.VacantSources.Push(index);
    }

    private static int SelectClip(AudioClipBundle bundle)
    {
        var count = bundle.Clips.Length;
        return bundle.AvoidRepeat && bundle.LastPlayedIndex is var last and >= 0
            ? (last + Chance.Range(1, count)) % count
            : Chance.Range(0, count);
    }

    private MixerSources RequirePool(AudioMixerGroup? mixer)
    {
        foreach (var pool in _sources)
            if (pool.Mixer == mixer)
                return pool;
        var created = new MixerSources(mixer);
        _sources.Add(created);
        return created;
    }
}
