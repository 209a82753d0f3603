using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kelmora.Engine;

/// <summary>The content of the preferences' index file, by key.</summary>
internal sealed class PreferenceIndex
{
    private static readonly JsonSerializerOptions Format = new()
    {
        WriteIndented = true,
        RespectNullableAnnotations = true,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
    };

    public Dictionary<string, int> Integers { get; init; } = new();
    public Dictionary<string, float> Floats { get; init; } = new();
    public Dictionary<string, string> Strings { get; init; } = new();

    /// <summary>The file names of texts that are too long for the index.</summary>
    public Dictionary<string, string> Files { get; init; } = new();

    /// <summary>The checksums of those files, by which a damaged file is noticed.</summary>
    public Dictionary<string, string> Sums { get; init; } = new();

    /// <summary>
    /// The checksum of all values above, so that a damaged file name can't hide a saved game. Null in files of earlier
    /// versions.
    /// </summary>
    public string? Whole { get; set; }

    public static PreferenceIndex Of(Dictionary<string, object> values)
    {
        var index = new PreferenceIndex();
        foreach (var (key, value) in values)
            switch (value)
            {
                case int number: index.Integers[key] = number; break;
                case float number: index.Floats[key] = number; break;
                case string text: index.Strings[key] = text; break;
                case PreferenceStore.LongText text:
                    index.Files[key] = text.File!;
                    if (text.Sum is not null)
                        index.Sums[key] = text.Sum;
                    break;
            }
        return index;
    }

    /// <exception cref="JsonException">The bytes are not a valid index.</exception>
    public static PreferenceIndex Read(ReadOnlySpan<byte> bytes) =>
        JsonSerializer.Deserialize<PreferenceIndex>(bytes, Format) ?? throw new JsonException("The index is empty.");

    public static string SumOf(ReadOnlySpan<byte> bytes) => Convert.ToHexString(SHA256.HashData(bytes).AsSpan(0, 8));

    public byte[] ToBytes()
    {
        Whole = Sum();
        return JsonSerializer.SerializeToUtf8Bytes(this, Format);
    }

    /// <summary>True when the index has a checksum and its values agree with it.</summary>
    public bool IsWhole() => Whole is { } noted && noted == Sum();

    public Dictionary<string, object> ToValues()
    {
        var values = new Dictionary<string, object>();
        foreach (var (key, value) in Integers) values[key] = value;
        foreach (var (key, value) in Floats) values[key] = value;
        foreach (var (key, value) in Strings) values[key] = value ?? "";
        foreach (var (key, value) in Files) values[key] = new PreferenceStore.LongText { File = value ?? "", Sum = Sums.GetValueOrDefault(key) };
        return values;
    }

    private string Sum()
    {
        var noted = Whole;
        Whole = null;
        var sum = SumOf(JsonSerializer.SerializeToUtf8Bytes(this, Format));
        Whole = noted;
        return sum;
    }
}
