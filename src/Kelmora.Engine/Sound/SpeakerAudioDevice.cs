using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kelmora.Engine.Sound;

/// <summary>Plays sound on the system's loudspeakers, whose own thread fetches it from the mixer.</summary>
public sealed unsafe class SpeakerAudioDevice : AudioDevice
{
    // The loudspeakers fetch samples every 21 ms. After a longer break than this, the system's sound stood still.
    private static readonly TimeSpan LongestBreak = TimeSpan.FromSeconds(0.25);

    private readonly SoundMixer _mixer;
    private readonly float[] _samples = GC.AllocateArray<float>(2048, pinned: true);
    private GCHandle _self;
    private SDL_AudioStream* _stream;
    private bool _isPaused = true;
    private long _lastFill;
    private bool _hasFilled;
    private int _listed;
    private OutputWatch? _watch;
    private long _lastLook;

    private SpeakerAudioDevice(SoundMixer mixer) => _mixer = mixer;

    public override bool IsPaused
    {
        get => _isPaused;
        set
        {
            if (_isPaused == value || _stream is null)
                return;
            _isPaused = value;
            if (value)
            {
                SDL_PauseAudioStreamDevice(_stream);
                SkipMissed();
            }
            else
            {
                _lastFill = Stopwatch.GetTimestamp();
                SDL_ResumeAudioStreamDevice(_stream);
            }
        }
    }

    /// <summary>The system's driver and the loudspeakers' name, for the log.</summary>
    public string Description => $"{SDL_GetCurrentAudioDriver()}, {SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(_stream))}";

    /// <summary>
    /// True when the system lists fewer loudspeakers of this name than when these were opened. After the end of its sound server, SDL
    /// goes on listing those that weren't in use.
    /// </summary>
    public bool IsGone => _watch is null ? CountListed() < _listed : IsLost;

    /// <summary>True when the system doesn't notice that these loudspeakers are gone, but <see cref="Advance"/> did.</summary>
    public bool IsLost { get; private set; }

    /// <summary>Opens the default loudspeakers, paused. Returns null when there are none that work.</summary>
    public static SpeakerAudioDevice? TryOpen(SoundMixer mixer)
    {
        // 1024 frames are 21 ms: short enough for a sound to follow a click at once, long enough to last through a
        // garbage collection.
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "1024"u8);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            return null;

        var device = new SpeakerAudioDevice(mixer);
        // Only this driver overlooks that its output came back, or that the sound server was started anew.
        if (SDL_GetCurrentAudioDriver() == "pipewire")
        {
            device._watch = new OutputWatch(ListOutputs());
            // While the sound server is away, another driver would be taken, and kept.
            SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "pipewire"u8);
        }
        device._self = GCHandle.Alloc(device);
        var spec = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = SoundMixer.SampleRate };
        device._stream = SDL_OpenAudioDeviceStream(
            SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &spec, &Fill, GCHandle.ToIntPtr(device._self));
        if (device._stream is null)
        {
            device.Dispose();
            return null;
        }
        device._listed = device.CountListed();
        return device;
    }

    public override void Advance()
    {
        if (_watch is null || Stopwatch.GetElapsedTime(_lastLook) < TimeSpan.FromSeconds(1))
            return;
        _lastLook = Stopwatch.GetTimestamp();
        // Loudspeakers that never fetched anything wouldn't do so when they are opened anew, either.
        IsLost = _watch.AreLost(ListOutputs(), _hasFilled && !_isPaused ? Stopwatch.GetElapsedTime(_lastFill) : default);
    }

    public override void Dispose()
    {
        if (!_self.IsAllocated)
            return;
        if (_stream is not null)
            SDL_DestroyAudioStream(_stream);
        _stream = null;
        _self.Free();
        // An output that goes stays on SDL's list until events are read. If SDL has freed it by then, the game can crash. So an empty stream
        // is left for SDL to end as it closes, because SDL calls back then, and events can be read: its own threads have stopped, and the
        // outputs are still there. Lost loudspeakers are always closed on the thread that reads events.
        if (IsLost)
            SDL_SetPointerPropertyWithCleanup(SDL_GetAudioStreamProperties(SDL_CreateAudioStream(null, null)), "last"u8, 1, &ReadEvents, 0);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    private static OutputWatch.Outputs ListOutputs()
    {
        using var all = SDL_GetAudioPlaybackDevices();
        if (all is not { Count: > 0 })
            return default;
        var (oldest, newest) = (uint.MaxValue, 0u);
        for (var i = 0; i < all.Count; i++)
            (oldest, newest) = (Math.Min(oldest, (uint)all[i]), Math.Max(newest, (uint)all[i]));
        return new(all.Count, oldest, newest);
    }

    private int CountListed()
    {
        var name = SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(_stream));
        using var all = SDL_GetAudioPlaybackDevices();
        var count = 0;
        for (var i = 0; i < all?.Count; i++)
            if (SDL_GetAudioDeviceName(all[i]) == name)
                count++;
        return count;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void ReadEvents(IntPtr self, IntPtr value) => SDL_PumpEvents();

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(IntPtr self, SDL_AudioStream* stream, int wanted, int total)
    {
        var device = (SpeakerAudioDevice)GCHandle.FromIntPtr(self).Target!;
        var samples = device._samples;
        device.SkipMissed();
        device._hasFilled = true;
        for (var left = wanted / sizeof(float); left > 0; left -= samples.Length)
        {
            var part = samples.AsSpan(0, Math.Min(left + (left & 1), samples.Length));
            device._mixer.Mix(part);
            fixed (float* data = part)
                SDL_PutAudioStreamData(stream, (IntPtr)data, part.Length * sizeof(float));
        }
    }

    /// <summary>Leaves out what was missed during a break, or all of it would be heard at once.</summary>
    private void SkipMissed()
    {
        var since = Stopwatch.GetElapsedTime(_lastFill);
        _lastFill = Stopwatch.GetTimestamp();
        if (since > LongestBreak)
            _mixer.Skip((long)(since.TotalSeconds * SoundMixer.SampleRate));
    }
}
