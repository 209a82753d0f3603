using System.IO;
using System.Reflection;
using System.Text.RegularExpressions;
using Kelmora.Content;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Content;

/// <summary>The game calls its things by one name each, wherever the player reads them.</summary>
public sealed partial class WordsTests
{

    [GeneratedRegex(@"\b(zombies?|guns?|merged?|stations?|parcels?|lore|monsters?|films?|fuel)\b", RegexOptions.IgnoreCase)]
    private static partial Regex NeverSaid { get; }

    [GeneratedRegex("\"([^\"\\n]*)\"")]
    private static partial Regex Spoken { get; }

    [Fact]
    public void Nobody_says_another_word_or_too_many()
    {
        const int longest = 90;
        var wrong = new List<string>();
        var content = typeof(AuthoredWorld).Assembly;
        foreach (var name in content.GetManifestResourceNames().Where(static name => name.EndsWith(".txt")))
        {
            using var text = new StreamReader(content.GetManifestResourceStream(name)!);
            foreach (Match line in Spoken.Matches(text.ReadToEnd()))
                if (line.Groups[1].Value is var said && (said.Length > longest || NeverSaid.IsMatch(said)))
                    wrong.Add($"{name}: {said}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }

    [Fact]
    public void No_text_that_the_player_reads_uses_another_word()
    {
        using var game = new AuthoredGame();
        game.Start();
        var wrong = new SortedSet<string>();

        var texts = new List<Text>();
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                root.GetBelow(texts, includeOff: true);
        foreach (var text in texts)
            Check(text.Value, text.Name);

        var assets = new List<Asset>();
        Assets.GetAll(assets);
        foreach (var asset in assets)
            foreach (var field in asset.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
                if (field.FieldType == typeof(string) && IsShown(field.Name))
                    Check((string?)field.GetValue(asset), $"{asset.GetType().Name} \"{asset.Name}\".{field.Name}");

        Assert.True(wrong.Count == 0, string.Join("\n", wrong));

        static bool IsShown(string field) => field.Contains("Name") || field.Contains("Title") || field.Contains("Description") || field.Contains("Text");

        void Check(string? text, string where)
        {
            // Placeholders are names in the code.
            if (text is not null && NeverSaid.Match(Regex.Replace(text, @"\{\{.*?\}\}", "")) is { Success: true } word)
                wrong.Add($"\"{word.Value}\" in {where}: {text}");
        }
    }
}
