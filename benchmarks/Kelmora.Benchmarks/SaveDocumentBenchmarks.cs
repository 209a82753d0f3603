using System.IO;
using BenchmarkDotNet.Attributes;
using BenchmarkDotNet.Configs;
using Kelmora.Foundation;

namespace Kelmora.Benchmarks;

/// <summary>A large save and one twice its size: the second may take 2.3 times as long, and no more.</summary>
[MemoryDiagnoser, MinColumn]
[GroupBenchmarksBy(BenchmarkLogicalGroupRule.ByCategory)]
[CategoriesColumn]
public class SaveDocumentBenchmarks
{
    private const int Scopes = 5_000;
    private const int ValuesPerScope = 20;

    private readonly MemoryStream _stream = new();
    private byte[] _large = [];
    private byte[] _twiceAsLarge = [];

    [GlobalSetup]
    public void Setup()
    {
        WriteLarge();
        _large = _stream.ToArray();
        WriteTwiceAsLarge();
        _twiceAsLarge = _stream.ToArray();
    }

    [Benchmark(Baseline = true), BenchmarkCategory("Write")]
    public void WriteLarge() => Write(Scopes);

    [Benchmark, BenchmarkCategory("Write")]
    public void WriteTwiceAsLarge() => Write(2 * Scopes);

    [Benchmark(Baseline = true), BenchmarkCategory("Read")]
    public int ReadLarge() => Read(_large);

    [Benchmark, BenchmarkCategory("Read")]
    public int ReadTwiceAsLarge() => Read(_twiceAsLarge);

    private void Write(int scopes)
    {
        _stream.SetLength(0);
        using var document = new JsonBinaryWriter(_stream);
        using var root = document.CreateScope("R");
        for (var i = 0; i < scopes; i++)
        {
            using var scope = root.CreateScope("item");
            for (var value = 0; value < ValuesPerScope; value++)
            {
                var written = value;
                scope.Serialize(ref written);
            }
        }
    }

    private static int Read(byte[] text)
    {
        using var document = new JsonBinaryReader(text);
        using var root = document.CreateScope("R");
        var sum = 0;
        while (true)
        {
            using var scope = root.ReadScope(null);
            if (!scope.IsValid)
                return sum;
            for (var i = 0; i < ValuesPerScope; i++)
            {
                var value = 0;
                scope.Serialize(ref value);
                sum += value;
            }
        }
    }
}
