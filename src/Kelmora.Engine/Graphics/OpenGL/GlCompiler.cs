using System.Text;
using System.Text.RegularExpressions;
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>Compiles a variant of a shader. Errors are reported with file and line.</summary>
internal static partial class GlCompiler
{
    /// <returns>The name of the program, or 0 when it failed; the reason is then in the log.</returns>
    public static uint Compile(GL gl, Shader shader, int variant, string version, string defines, params ReadOnlySpan<(ShaderType Type, string Define)> stages)
    {
        var program = gl.CreateProgram();
        var isSound = true;
        foreach (var (type, define) in stages)
        {
            var text = new StringBuilder(version).Append("#define ").Append(define).Append('\n').Append(defines);
            shader.AppendDefines(variant, text);
            text.Append(shader.Source.Text);
            var stage = gl.CreateShader(type);
            gl.ShaderSource(stage, text.ToString());
            gl.CompileShader(stage);
            if (gl.GetShader(stage, ShaderParameterName.CompileStatus) == 0)
            {
                Report(shader, gl.GetShaderInfoLog(stage));
                isSound = false;
            }
            gl.AttachShader(program, stage);
            gl.DeleteShader(stage);
        }
        if (isSound)
        {
            gl.LinkProgram(program);
            if (gl.GetProgram(program, ProgramPropertyARB.LinkStatus) != 0)
                return program;
            Report(shader, gl.GetProgramInfoLog(program));
        }
        gl.DeleteProgram(program);
        return 0;
    }

    private static void Report(Shader shader, string log)
    {
        var text = Place().Replace(log, match =>
            int.TryParse(match.Groups["file"].Value, out var file) && file < shader.Source.Files.Count
                ? $"{shader.Source.Files[file]}:{match.Groups["line"].Value}"
                : match.Value);
        Log.Error($"Shader {shader.Name} does not compile:\n{text.Trim('\0', '\n', ' ')}");
    }

    // Finds the file number and the line in a driver's message: "0:12(5)", "0(12)" or "ERROR: 0:12:", depending on the
    // driver.
    [GeneratedRegex(@"(?<=^|\n|ERROR: |WARNING: )(?<file>\d+)(:(?<line>\d+)(\(\d+\))?|\((?<line>\d+)\))")]
    private static partial Regex Place();
}
