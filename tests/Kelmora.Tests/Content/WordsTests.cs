/*
 * Guards the wording and the layout of what the player reads. Two tests look for words on the
 * NeverSaid list: one in the quoted lines of the embedded .txt resources, the other in the Text
 * objects of the loaded scenes and in the string fields of assets. The other two check that the
 * items of a store can be told apart by icon, and that task names and item descriptions fit the
 * room they get. Offenders are gathered first and asserted at the end, so one run names them
 * together.
 */
using System.IO;
using System.Reflection;
using System.Text.RegularExpressions;
using Kelmora.Content;
using Kelmora.Engine.Interface;
using Kelmora.Store;
using Kelmora.Tests.Game;

namespace Kelmora.Tests.Content;

/// <summary>Each thing of the game has one name, wherever the player reads it.</summary>
public sealed partial class WordsTests
{

    /// <summary>
    /// The word boundaries keep longer words out: "gun" is caught but "begun" is not. Only the
    /// forms spelled out here count, so "merge" and "merged" are caught while "merging" passes; a
    /// new inflection needs its own entry.
    /// </summary>
    [GeneratedRegex(@"\b(zombies?|guns?|merged?|stations?|parcels?|lore|monsters?|films?|fuel)\b", RegexOptions.IgnoreCase)]
    private static partial Regex NeverSaid { get; }

    /// <summary>
    /// Group 1 is the text without its quotes. The line break is excluded so that an unpaired quote
    /// cannot pair up with one on a later line and turn the text between them into speech.
    /// </summary>
    [GeneratedRegex("\"([^\"\\n]*)\"")]
    private static partial Regex Spoken { get; }

    [Fact]
    public void Spoken_lines_are_short_and_use_only_the_games_own_words()
    {
        // Counted in characters without the quotes: 90 passes, 91 fails.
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

    /// <summary>The number of a store is a bit in the mask of each item that it sells.</summary>
    [Fact]
    public void The_items_of_a_store_have_different_pictures()
    {
        using var game = new AuthoredGame();
        game.Start();
        var items = new List<StoreItem>();
        Assets.GetAll(items);
        // Each bit from 0 to 7 gives one store. An item with MaskId 5 (binary 101) is sold in
        // stores 0 and 2 and is compared in both; an item with none of these eight bits set is not
        // compared at all.
        var shops = Enumerable.Range(0, 8).Select(bit => items.Where(item => (item.MaskId & 1 << bit) != 0));
        // Icons are grouped within one store, so two stores may use the same icon. Comparing with
        // an empty sequence, not a count, makes the failure print the names of the items that look
        // alike.
        Assert.Equal([], shops.SelectMany(shop => shop.GroupBy(item => item.FlatIcon).Where(alike => alike.Count() > 1))
            .Select(alike => string.Join(", ", alike.Select(item => item.Name))));
    }

    [Fact]
    public void All_texts_that_the_player_reads_use_the_games_own_words()
    {
        using var game = new AuthoredGame();
        game.Start();
        // A set reports the same finding once, and its sorting keeps the message in a steady
        // order.
        var wrong = new SortedSet<string>();

        var texts = new List<Text>();
        foreach (var scene in Scenes.Loaded)
            foreach (var root in scene.Roots)
                root.GetBelow(texts, includeOff: true);
        foreach (var text in texts)
            Check(text.Value, text.Name);

        // Reflection picks up string fields of new asset types without a change here, inherited
        // public fields included. Properties, non-public fields and arrays of strings are not
        // looked at.
        var assets = new List<Asset>();
        Assets.GetAll(assets);
        foreach (var asset in assets)
            foreach (var field in asset.GetType().GetFields(BindingFlags.Public | BindingFlags.Instance))
                if (field.FieldType == typeof(string) && IsShown(field.Name))
                    Check((string?)field.GetValue(asset), $"{asset.GetType().Name} \"{asset.Name}\".{field.Name}");

        Assert.True(wrong.Count == 0, string.Join("\n", wrong));

        // The comparison is case-sensitive: "DisplayName" is taken, while "Context" is not
        // mistaken for a "Text".
        static bool IsShown(string field) => field.Contains("Name") || field.Contains("Title") || field.Contains("Description") || field.Contains("Text");

        // The lazy pattern ends at the nearest closing braces, so in "{{a}} gun {{b}}" the word
        // between the placeholders is still examined. Only the first forbidden word of a text is
        // reported.
        void Check(string? text, string where)
        {
            // Placeholders are names in the code, and are not read.
            if (text is not null && NeverSaid.Match(Regex.Replace(text, @"\{\{.*?\}\}", "")) is { Success: true } word)
                wrong.Add($"\"{word.Value}\" in {where}: {text}");
        }
    }

    /// <summary>Tasks stand on the plate at the upper left, and descriptions on the cards of a store.</summary>
    [Fact]
    public void The_texts_of_tasks_and_of_store_cards_fit_into_their_places()
    {
        const float smallest = 18;
        using var game = new AuthoredGame();
        game.Start();
        var wrong = new List<string>();
        // Without wrapping, the wish on axis 0 is the full width of the name, which is held
        // against the 276 of the rectangle. One object is reused for the names, since only its
        // Value changes.
        var line = (Text)new SceneObject("Task", null, new RectTransform { SizeDelta = new(276, 28) }).Add(new Text { Size = smallest, Wraps = false });
        foreach (var mission in AuthoredGame.Play.World!.MissionSystemV2!.AllMissions)
            foreach (var task in mission.TaskDisplays)
            {
                line.Value = task.Display.Name;
                if (line.GetWish(0)!.Value.Preferred > 276)
                    wrong.Add($"{mission.Name}: {line.Value}");
            }
        // Here axis 1 counts: the height that the description wishes for at a width of 204 may not
        // exceed 88. Only the description of tier 0 is measured, and a missing one counts as
        // empty.
        var card = (Text)new SceneObject("Card", null, new RectTransform { SizeDelta = new(204, 88) }).Add(new Text { Size = smallest });
        var items = new List<StoreItem>();
        Assets.GetAll(items);
        foreach (var item in items)
        {
            card.Value = item.GetTier(0).Description ?? "";
            if (card.GetWish(1)!.Value.Preferred > 88)
                wrong.Add($"{item.Name}: {card.Value}");
        }
        Assert.True(wrong.Count == 0, string.Join("\n", wrong));
    }
}
