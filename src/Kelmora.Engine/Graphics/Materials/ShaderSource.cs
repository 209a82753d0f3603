using System.Text;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// The text of a shader with its included files, each of them once. Line marks make the driver report errors by file
/// number and line; <see cref="Files"/> has the name for each number.
/// </summary>
internal sealed class ShaderSource
{
    private readonly StringBuilder _text = new();

    public ShaderSource(string file, string text) => Append(file, text);

    /// <summary>The names of the files, in the order of the numbers in the line marks.</summary>
    public List<string> Files { get; } = [];

    /// <summary>The lines that begin with #pragma, without that word.</summary>
    public List<string> Pragmas { get; } = [];

    public string Text => _text.ToString();

    private void Append(string file, string text)
    {
        var number = Files.Count;
        Files.Add(file);
        Mark(1, number);
        var line = 0;
        foreach (var content in text.AsSpan().EnumerateLines())
        {
            line++;
            var trimmed = content.Trim();
            if (trimmed.StartsWith("#include"))
            {
                var name = trimmed["#include".Length..].Trim().Trim('"').ToString();
                if (Files.Contains(name))
                {
                    _text.Append('\n');
                    continue;
                }
                if (ShaderLibrary.Read(name) is { } included)
                    Append(name, included);
                else
                    _text.Append("#error no file ").Append(name).Append('\n');
                Mark(line + 1, number);
            }
            else if (trimmed.StartsWith("#pragma"))
            {
                Pragmas.Add(trimmed["#pragma".Length..].Trim().ToString());
                _text.Append('\n');
            }
            else
                _text.Append(content).Append('\n');
        }
    }

    private void Mark(int line, int file) => _text.Append("#line ").Append(line).Append(' ').Append(file).Append('\n');
}
