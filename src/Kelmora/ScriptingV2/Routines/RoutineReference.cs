using Kelmora.Foundation;

namespace Kelmora.ScriptingV2;

/// <summary>Refers to a script among the game's texts, and keeps the compiled script.</summary>
public struct RoutineReference(string? path)
{
    private const string FallbackRegion = "en";

    /// <summary>The path of the text, without the language.</summary>
    public string? Path = path;

    public Routine? Instance;

    public readonly bool IsValid => !string.IsNullOrEmpty(Path);

    /// <summary>
    /// Returns the compiled script, or null. A missing text is reported once, and then no longer searched.
    /// </summary>
    public Routine? Require(IInstructionCompiler? instructions = null)
    {
        if (Instance is not null || !IsValid)
            return Instance;

        Instance = RoutineCompiler.Compile(this, instructions);
        if (Instance is null)
            Path = null;
        return Instance;
    }

    /// <summary>The text in the current language, or else in English.</summary>
    public readonly string? RequireAsset() => LoadAsset(MultiLang.RegionCode);

    /// <summary>The text in this language, or else in English.</summary>
    public readonly string? LoadAsset(string region) =>
        IsValid ? Texts.Find($"{region}/{Path}") ?? Texts.Find($"{FallbackRegion}/{Path}") : null;

    public override readonly string ToString() => IsValid ? Path! : "<noref>";
}
