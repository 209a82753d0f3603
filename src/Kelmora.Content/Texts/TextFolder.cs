using System.IO;

namespace Kelmora.Content;

/// <summary>The texts in the folders beside this, one for each language, found by their names: "en/missions/landing".</summary>
internal static class TextFolder
{
    private const string Prefix = "Texts/";

    public static void Register()
    {
        var assembly = typeof(TextFolder).Assembly;
        foreach (var resource in assembly.GetManifestResourceNames())
        {
            var name = resource.Replace('\\', '/');
            if (!name.StartsWith(Prefix, StringComparison.Ordinal))
                continue;
            using var reader = new StreamReader(assembly.GetManifestResourceStream(resource)!);
            Texts.Add(name[Prefix.Length..], reader.ReadToEnd());
        }
    }
}
