/*
 * Compiles a shader's variants on first use and remembers them. Get serves draws and GetKernel
 * compute kernels; both look in one dictionary, have GlCompiler build a missing program and pass
 * its name to Make, which wraps it in a GlProgram.
 */
using System.Globalization;
using Silk.NET.OpenGL;

namespace Kelmora.Engine.Graphics;

/// <summary>The compiled variants of a shader.</summary>
internal sealed class GlShader(GlDevice device) : GlTwin(device)
{
    /// <summary>
    /// Kernel is null for draws, so a kernel stored under pass 0 can't collide with the draw
    /// program of that pass. Failures are stored as null, which keeps them from being compiled
    /// again on each draw.
    /// </summary>
    private readonly Dictionary<(int Variant, int Pass, string? Kernel), GlProgram?> _programs = [];

    /// <summary>The program for a variant and pass. Null when it doesn't compile, which is logged only once.</summary>
    public GlProgram? Get(Shader shader, int variant, int pass)
    {
        if (!_programs.TryGetValue((variant, pass, null), out var program))
        {
            var defines = pass == DrawCommand.DepthPass ? "#define DEPTH_ONLY 1\n#define PASS 0\n"
                : $"#define PASS {pass.ToString(CultureInfo.InvariantCulture)}\n";
            var name =
                GlCompiler.Compile(Gl, shader, variant, Device.Version, defines, (ShaderType.VertexShader, "VERTEX"), (ShaderType.FragmentShader, "FRAGMENT"));
            _programs.Add((variant, pass, null), program = Make(shader, name));
        }
        return program;
    }

    public GlProgram? GetKernel(Shader shader, int variant, string kernel)
    {
        if (!_programs.TryGetValue((variant, 0, kernel), out var program))
        {
            var name = GlCompiler.Compile(Gl, shader, variant, Device.Version, "", (ShaderType.ComputeShader, "KERNEL_" + kernel));
            _programs.Add((variant, 0, kernel), program = Make(shader, name));
        }
        return program;
    }

    private GlProgram? Make(Shader shader, uint name)
    {
        if (name == 0)
            return null;
        // The constructor of GlProgram puts the new program in use without telling the device,
        // whose remembered program would then be wrong.
        Device.ForgetProgram();
        try
        {
            // Own runs before the constructor, so the name is already handed over if the
            // constructor throws on a uniform type it doesn't support.
            return new(Gl, Own(GlKind.Program, name), Device.SupportsCompute);
        }
        catch (NotSupportedException error)
        {
            Log.Error($"Shader {shader.Name}: {error.Message}");
            return null;
        }
    }
}
