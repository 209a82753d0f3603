using System.Collections.Concurrent;
using System.Threading;

namespace Kelmora.Engine.Sound;

/// <summary>
/// Adds up all sounds that are playing. The thread of the audio device fetches the result, and the game only adds new
/// voices, so neither has to wait for the other. Mixing allocates no memory.
/// </summary>
public sealed class SoundMixer
{
    public const int SampleRate = 48_000;

    // Volumes change gradually over one block of 10 ms: short enough to follow a fade, long enough not to crackle.
    private const int BlockSamples = SampleRate / 100 * 2;

    // Samples above this value are softened, so that they don't exceed 1.
    private const float Loud = 0.8f;

    private readonly ConcurrentQueue<Voice> _incoming = new();
    private Voice? _first;
    private long _frame;

    /// <summary>The number of frames mixed so far, by which delays and transitions are timed.</summary>
    public long Frame => Volatile.Read(ref _frame);

    public double Time => (double)Frame / SampleRate;

    internal void Add(Voice voice) => _incoming.Enqueue(voice);

    /// <summary>Fills a span with the next samples, left and right in turn.</summary>
    public void Mix(Span<float> output)
    {
        while (!output.IsEmpty)
        {
            var block = output[..Math.Min(output.Length, BlockSamples)];
            output = output[block.Length..];
            MixBlock(block);
        }
    }

    /// <summary>Lets all sounds go on without computing any samples.</summary>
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

    /// <summary>Compresses a loud sample so that it stays below 1. Cutting it off would sound harsh.</summary>
    private static float Soften(float sample)
    {
        const float room = 1 - Loud;
        var over = (MathF.Abs(sample) - Loud) / room;
        return MathF.CopySign(Loud + room * over / (1 + over), sample);
    }
}
