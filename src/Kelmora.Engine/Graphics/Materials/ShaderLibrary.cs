using System.IO;
using System.Reflection;

namespace Kelmora.Engine.Graphics;

/// <summary>
/// Finds shader files by their name alone, in whatever folder they lie beside the code that uses them. Two files with
/// the same name are an error.
/// </summary>
public static class ShaderLibrary
{
    private static readonly Dictionary<string, (Assembly Assembly, string Resource)> Files = [];
    private static readonly Dictionary<string, Shader> Shaders = [];
    private static readonly HashSet<Assembly> Known = [];

    /// <summary>The shader in the file "name.glsl". The same name always gives the same object.</summary>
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

    /// <summary>Removes the level of detail that was set for single shaders.</summary>
    internal static void Reset()
    {
        lock (Files)
            foreach (var shader in Shaders.Values)
                shader.MaxLevel = -1;
    }

    internal static string? Read(string file)
    {
        lock (Files)
        {
            if (!Files.TryGetValue(file, out var found))
            {
                // The file may belong to an assembly that was loaded since the last search.
                foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies())
                    if (!assembly.IsDynamic && Known.Add(assembly))
                        Register(assembly);
                if (!Files.TryGetValue(file, out found))
                    return null;
            }
            using var reader = new StreamReader(found.Assembly.GetManifestResourceStream(found.Resource)!);
            return reader.ReadToEnd();
        }
    }

    private static void Register(Assembly assembly)
    {
        foreach (var resource in assembly.GetManifestResourceNames())
        {
            if (!resource.EndsWith(".glsl", StringComparison.Ordinal))
                continue;
            var stem = resource[..^".glsl".Length];
            Files.Add(stem[(stem.LastIndexOf('.') + 1)..] + ".glsl", (assembly, resource));
        }
    }
}
