using System.Collections.Concurrent;
using System.Threading;

namespace Kelmora.Engine.Sound;

/// <summary>
/// Adds up all voices, however many there are. The device's thread pulls the sum; the game only hands voices in, so
/// neither side waits for the other, and mixing allocates nothing.
/// </summary>
public sealed class SoundMixer
{
    public const int SampleRate = 48_000;

    // Gains glide over one block; 10 ms is short enough to follow a fade and long enough not to crackle.
    private const int BlockSamples = SampleRate / 100 * 2;

    // From here on samples are softened.
    private const float Loud = 0.8f;

    private readonly ConcurrentQueue<Voice> _incoming = new();
    private Voice? _first;
    private long _frame;

    /// <summary>Frames mixed so far: the clock of delays and of mixer transitions.</summary>
    public long Frame => Volatile.Read(ref _frame);

    public double Time => (double)Frame / SampleRate;

    internal void Add(Voice voice) => _incoming.Enqueue(voice);

    /// <summary>Fills interleaved stereo samples with what is heard next.</summary>
    public void Mix(Span<float> output)
    {
        while (!output.IsEmpty)
        {
            var block = output[..Math.Min(output.Length, BlockSamples)];
            output = output[block.Length..];
            MixBlock(block);
        }
    }

    /// <summary>Lets time pass without making a sound of it.</summary>
    public void Skip(long frames)
    {
        TakeIncoming();
        for (Voice? voice = _first, before = null; voice is not null; voice = voice.Next)
            Keep(voice.Skip(frames, _frame), voice, ref before);
        Volatile.Write(ref _frame, _frame + frames);
    }

    private void MixBlock(Span<float> block)
    {
        block.Clear();
        TakeIncoming();
        for (Voice? voice = _first, before = null; voice is not null; voice = voice.Next)
            Keep(voice.Mix(block, _frame), voice, ref before);
        foreach (ref var sample in block)
            if (MathF.Abs(sample) > Loud)
                sample = Soften(sample);
        Volatile.Write(ref _frame, _frame + block.Length / 2);
    }

    private void TakeIncoming()
    {
        while (_incoming.TryDequeue(out var voice))
        {
            voice.Next = _first;
            _first = voice;
        }
    }

    private void Keep(bool goesOn, Voice voice, ref Voice? before)
    {
        if (goesOn)
            before = voice;
        else if (before is null)
            _first = voice.Next;
        else
            before.Next = voice.Next;
    }

    /// <summary>Bends what many loud voices add up to towards full scale, where cutting it off would rasp.</summary>
    private static float Soften(float sample)
    {
        const float room = 1 - Loud;
        var over = (MathF.Abs(sample) - Loud) / room;
        return MathF.CopySign(Loud + room * over / (1 + over), sample);
    }
}
