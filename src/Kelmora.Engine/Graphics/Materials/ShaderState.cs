namespace Kelmora.Engine.Graphics;

/// <summary>
/// The settings of the graphics card for a shader, written in its file as <c>#pragma state queue=3000 blend=alpha
/// depth=nearer write=off cull=none color=off offset=-1</c>.
/// </summary>
public readonly record struct ShaderState()
{
    /// <summary>
    /// Materials with this queue or a higher one count as transparent: they are drawn after the sky, from far to near.
    /// </summary>
    public const int FirstTransparentQueue = 2501;

    public int Queue { get; init; } = 2000;
    public BlendMode Blend { get; init; } = BlendMode.None;
    public DepthTest Depth { get; init; } = DepthTest.Nearer;
    public bool WritesDepth { get; init; } = true;
    public bool WritesColor { get; init; } = true;
    public CullMode Cull { get; init; } = CullMode.Back;

    /// <summary>A negative offset moves the depth towards the camera, for shapes that lie flat on a surface.</summary>
    public float Offset { get; init; }

    /// <summary>Applies the words of a <c>#pragma state</c> to a state. An unknown word is an error.</summary>
    internal static ShaderState Parse(ReadOnlySpan<char> words, ShaderState state)
    {
        foreach (var range in words.Split(' '))
        {
            var word = words[range].Trim();
            if (word.IsEmpty || word.StartsWith("pass="))
                continue;
            var equals = word.IndexOf('=');
            var value = equals < 0 ? "" : word[(equals + 1)..].ToString();
            state = (equals < 0 ? word : word[..equals]) switch
            {
                "queue" => state with { Queue = int.Parse(value) },
                "blend" => state with { Blend = Enum.Parse<BlendMode>(value, true) },
                "depth" => state with { Depth = Enum.Parse<DepthTest>(value, true) },
                "cull" => state with { Cull = Enum.Parse<CullMode>(value, true) },
                "write" => state with { WritesDepth = value != "off" },
                "color" => state with { WritesColor = value != "off" },
                "offset" => state with { Offset = float.Parse(value, System.Globalization.CultureInfo.InvariantCulture) },
                _ => throw new FormatException($"unknown state \"{word}\""),
            };
        }
        return state;
    }
}
