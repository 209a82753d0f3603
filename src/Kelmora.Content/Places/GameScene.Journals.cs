using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Graphics;
using Kelmora.Foundation;
using Kelmora.Missions;

namespace Kelmora.Content.Places;

// The journals that people have left in the land.
internal static partial class GameScene
{
    /// <summary>
    /// The place of each journal. Its text is in the file "journals" of the language. Saved games know the journals by
    /// their numbers in this list, so new ones are added at the end.
    /// </summary>
    private static readonly (string Id, Vector2 Place)[] Journals =
    [
        ("gate log", new(146, 182)), ("shopping list", new(72, 178)), ("school report", new(93, 199.5f)), ("range rules", new(112.5f, 228.2f)),
        ("road crew", new(40, 136)),
        ("hilltop log", new(86.2f, 112.4f)), ("miller", new(56, 52)), ("pilot", new(152, 70)), ("foreman", new(170, 116)), ("forester", new(262, 62)),
        ("camp", new(234, 48)), ("ridge log", new(296, 113.4f)), ("farm", new(333.5f, 169)), ("receipt", new(352, 180)), ("fog report", new(326, 216)),
        ("cook", new(184, 240)), ("keeper", new(255, 211)), ("last page", new(257, 184.6f)),
    ];

    private static ActivatableDisplayCollection BuildJournals(LandFinds finds, Component owner)
    {
        var entries = ReadJournals();
        var caches =
            Array.ConvertAll<(string Id, Vector2 Place), ActivatableEntity>(Journals,
                journal => BuildJournal(finds, journal.Id, journal.Place, entries[journal.Id]));
        var all = finds.Collect("journals", caches);
        return Count(owner, new LoreDisplayCollection { Lore = [.. entries.Values] }, "Lore", "Journals", Icons.Journal, all,
            "The map keeps them, to be read again.");
    }

    private static ELoreCache BuildJournal(LandFinds finds, string id, Vector2 place, LoreEntry entry)
    {
        var cache = finds.AddSmall(id, place, new ELoreCache { Lore = entry }, static crate => crate.Part("Journal", Finds.Journal()), 200);
        cache.InteractPivot = cache.SceneObject.Joint("Reader", new(0, 0, -0.9f)).Transform;
        cache.GlowParticles = Template.Instantiate(Bursts.Glint, cache.SceneObject);
        // The hero stands behind the crate. Both are visible above the box with the text, and no tree top covers them.
        var view = cache.SceneObject.Joint("View", new(0, 7, 8.5f), yaw: 180, pitch: 42.5f);
        cache.FocusCamera = (Camera)view.Add(new Camera { FieldOfView = 45, Near = 5, Enabled = false, CullingMask = Layers.SeenOnLand });
        return cache;
    }

    /// <summary>Reads the texts of the journals. Those that the language doesn't have are in English.</summary>
    private static Dictionary<string, LoreEntry> ReadJournals()
    {
        var entries = new Dictionary<string, LoreEntry>();
        var text = $"{Texts.Find("en/journals")}\n{Texts.Find($"{MultiLang.RegionCode}/journals")}";
        foreach (var line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            if (line.Split('|', StringSplitOptions.TrimEntries) is [var id, var title, var content])
                entries[id] = new LoreEntry { Name = title, Content = content };
        return entries;
    }
}
