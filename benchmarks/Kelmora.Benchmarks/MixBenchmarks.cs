using System;
using BenchmarkDotNet.Attributes;
using Kelmora.Engine;
using Kelmora.Engine.Sound;

namespace Kelmora.Benchmarks;

/// <summary>A tenth of a second of 200 voices, beside a plain sum of the same samples.</summary>
[MemoryDiagnoser]
public class MixBenchmarks
{
    private const int Voices = 200;

    private readonly float[] _output = new float[SoundMixer.SampleRate / 10 * 2];
    private readonly AudioClip _clip = new ClipMaker(1, seed: 2).Noise(100, 4000, 1, new Envelope(0.1f, 0.5f, 0.4f)).Make("Noise", 0.004f);

    [Params(1f, 1.1f)]
    public float Pitch { get; set; }

    [GlobalSetup]
    public void Start()
    {
        Audio.Close();
        var scene = Scenes.Create("Sources");
        for (var i = 0; i < Voices; i++)
            scene.Add("Source").Add(new AudioSource { Clip = _clip, Loop = true, Pitch = Pitch, PlayOnEnable = true });
    }

    [GlobalCleanup]
    public void Stop()
    {
        Scenes.Clear();
        Audio.Close();
    }

    [Benchmark(Baseline = true)]
    public void AddOnly()
    {
        Array.Clear(_output);
        var samples = _clip.Samples;
        for (var voice = 0; voice < Voices; voice++)
            for (var i = 0; i < _output.Length; i += 2)
            {
                _output[i] += samples[i / 2];
                _output[i + 1] += samples[i / 2];
            }
    }

    [Benchmark]
    public void Mix() => Audio.Mixer.Mix(_output);
}
