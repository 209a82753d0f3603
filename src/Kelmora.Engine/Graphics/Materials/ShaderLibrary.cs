using System.IO;
using System.Reflection;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// Finds GLSL files by their name alone, wherever in the program's assemblies they lie beside the code
/// that feeds them. The same name twice is an error.
/// </summary>
public static class ShaderLibrary
{
    private static readonly Dictionary<string, (Assembly Assembly, string Resource)> Files = [];
    private static readonly Dictionary<string, Shader> Shaders = [];
    private static readonly HashSet<Assembly> Known = [];

    static ShaderLibrary() => Register(typeof(ShaderLibrary).Assembly);

    /// <summary>Adds an assembly's GLSL files; once is enough.</summary>
    public static void Register(Assembly assembly)
    {
        lock (Files)
        {
            if (!Known.Add(assembly))
                return;
            foreach (var resource in assembly.GetManifestResourceNames())
            {
                if (!resource.EndsWith(".glsl", StringComparison.Ordinal))
                    continue;
                var stem = resource[..^".glsl".Length];
                Files.Add(stem[(stem.LastIndexOf('.') + 1)..] + ".glsl", (assembly, resource));
            }
        }
    }

    /// <summary>The shader of the file "name.glsl"; one object per name.</summary>
    public static Shader Get(string name)
    {
        lock (Files)
        {
            if (!Shaders.TryGetValue(name, out var shader))
            {
                var file = name + ".glsl";
                shader = new Shader(file, Read(file) ?? throw new FileNotFoundException($"No shader file \"{file}\".", file));
                Shaders.Add(name, shader);
            }
            return shader;
        }
    }

    internal static string? Read(string file)
    {
        lock (Files)
        {
            if (!Files.TryGetValue(file, out var found))
                return null;
            using var reader = new StreamReader(found.Assembly.GetManifestResourceStream(found.Resource)!);
            return reader.ReadToEnd();
        }
    }
}
