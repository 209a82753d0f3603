using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>Names a script among the shipped texts, and keeps it once it is compiled.</summary>
public struct RoutineReference(string? path)
{
    private const string FallbackRegion = "en";

    /// <summary>The name of the text, without its language.</summary>
    public string? Path = path;

    public Routine? Instance;

    public readonly bool IsValid => !string.IsNullOrEmpty(Path);

    /// <summary>The compiled script, or null. A text that is missing is reported once and not looked for again.</summary>
    public Routine? Require(IInstructionCompiler? instructions = null)
    {
        if (Instance is not null || !IsValid)
            return Instance;

        Instance = RoutineCompiler.Compile(this, instructions);
        if (Instance is null)
            Path = null;
        return Instance;
    }

    /// <summary>The text in the current language.</summary>
    public readonly string? RequireAsset() => LoadAsset(MultiLang.RegionCode);

    /// <summary>The text in a language, or else in English.</summary>
    public readonly string? LoadAsset(string region) =>
        IsValid ? Texts.Find($"{region}/{Path}") ?? Texts.Find($"{FallbackRegion}/{Path}") : null;

    public override readonly string ToString() => IsValid ? Path! : "<noref>";
}
