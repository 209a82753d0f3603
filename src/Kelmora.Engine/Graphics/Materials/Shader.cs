using System.Globalization;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// A program for the graphics card in one file, with the code of both stages under <c>#ifdef VERTEX</c> and <c>#ifdef
/// FRAGMENT</c>. Each combination of keywords and level of detail is compiled when it is first drawn.
/// </summary>
/// <remarks>
/// <c>#pragma keywords A B</c> lists at most 24 words that can be switched on for a material or for all shaders.
/// <c>#pragma levels 400 200</c> lists levels of detail; the highest one allowed is defined as LEVEL. <c>#pragma state
/// pass=2 blend=add</c> sets the <see cref="ShaderState"/> of one pass, or without "pass" that of all passes.
/// </remarks>
public sealed class Shader : GraphicsResource
{
    private readonly List<PropertyId> _keywords = [];
    private readonly List<int> _levels = [];
    private readonly List<(int Pass, ShaderState State)> _passes = [];
    private ShaderState _state = new();

    public Shader(string file, string text)
    {
        Name = file;
        Source = new ShaderSource(file, text);
        foreach (var pragma in Source.Pragmas)
            try
            {
                Read(pragma);
            }
            catch (Exception error) when (error is FormatException or ArgumentException)
            {
                Log.Error($"Shader {file}, #pragma {pragma}: {error.Message}");
            }
        _levels.Sort();
    }

    /// <summary>The highest level of detail for this shader; -1 to use <see cref="ShaderGlobals.MaxLevel"/>.</summary>
    public int MaxLevel { get; set; } = -1;

    public ShaderState State => _state;

    internal ShaderSource Source { get; }

    /// <summary>The shader in the file "name.glsl", from any loaded assembly.</summary>
    public static Shader Get(string name) => ShaderLibrary.Get(name);

    private void Read(string pragma)
    {
        var words = pragma.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        switch (words.Length == 0 ? "" : words[0])
        {
            case "keywords":
                foreach (var word in words.AsSpan(1))
                    _keywords.Add(word);
                break;
            case "levels":
                foreach (var word in words.AsSpan(1))
                    _levels.Add(int.Parse(word, CultureInfo.InvariantCulture));
                break;
            case "state" when words.Length > 1 && words[1].StartsWith("pass=", StringComparison.Ordinal):
                var pass = int.Parse(words[1].AsSpan("pass=".Length), CultureInfo.InvariantCulture);
                _passes.Add((pass, ShaderState.Parse(pragma.AsSpan("state".Length), _state)));
                break;
            case "state":
                _state = ShaderState.Parse(pragma.AsSpan("state".Length), _state);
                break;
        }
    }

    internal ShaderState StateOf(int pass)
    {
        foreach (var (number, state) in _passes)
            if (number == pass)
                return state;
        return _state;
    }

    /// <summary>
    /// A number for the combination of keywords that are on, as the lower 24 bits, and the level of detail above them.
    /// </summary>
    internal int VariantFor(Material material)
    {
        var variant = 0;
        for (var i = 0; i < _keywords.Count; i++)
            if (material.HasKeyword(_keywords[i]) || ShaderGlobals.HasKeyword(_keywords[i]))
                variant |= 1 << i;
        if (_levels.Count > 0)
        {
            var most = MaxLevel < 0 ? ShaderGlobals.MaxLevel : MaxLevel;
            var level = 0;
            while (level + 1 < _levels.Count && _levels[level + 1] <= most)
                level++;
            variant |= level << 24;
        }
        return variant;
    }

    internal void AppendDefines(int variant, System.Text.StringBuilder text)
    {
        for (var i = 0; i < _keywords.Count; i++)
            if ((variant & 1 << i) != 0)
                text.Append("#define ").Append(_keywords[i].Name).Append(" 1\n");
        if (_levels.Count > 0)
            text.Append("#define LEVEL ").Append(_levels[variant >> 24]).Append('\n');
    }
}
