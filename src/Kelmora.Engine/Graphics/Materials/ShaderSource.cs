using System.Text;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// A shader's text with its includes put in, each once. Line marks make the driver tell its errors
/// by file number and line, which <see cref="Files"/> turns back into names.
/// </summary>
internal sealed class ShaderSource
{
    private readonly StringBuilder _text = new();

    public ShaderSource(string file, string text) => Append(file, text);

    /// <summary>File names in the order of their numbers in the line marks.</summary>
    public List<string> Files { get; } = [];

    /// <summary>Lines that begin with #pragma, without that word.</summary>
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
