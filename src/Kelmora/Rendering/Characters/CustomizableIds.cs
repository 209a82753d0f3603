namespace Kelmora.Rendering;

/// <summary>The catalogue of everything that characters can wear, and of its colours.</summary>
public class CustomizableIds : Asset
{
    /// <summary>The id of an item is the index of its category times this, plus the item's index in the category.</summary>
    public const int ItemsPerCategory = 32;

    private const int CategoriesSaved = 8;

    public CustomizableCategory[] Categories = [];
    public NamedColor[] Colors = [];

    /// <summary>The names of the colour channels. A look has one colour for each.</summary>
    public string[] ColorChannels = [];

    public readonly record struct NamedColor(string Name, Color32 Color);

    /// <summary>Gives each item its id. Called when the catalogue is complete.</summary>
    public void UpdateIds()
    {
        if (Categories.Length > CategoriesSaved)
            Log.Error($"{Name} has {Categories.Length} categories; looks can name the first {CategoriesSaved}", this);
        for (var c = 0; c < Categories.Length; c++)
        {
            if (Categories[c].Items.Length > ItemsPerCategory)
                Log.Error($"{Categories[c].Name} has more than {ItemsPerCategory} items", this);
            for (var i = 0; i < Categories[c].Items.Length; i++)
                Categories[c].Items[i].SetId(ItemsPerCategory * c + i);
        }
    }

    public CustomizableItem? GetItemById(int id)
    {
        foreach (var category in Categories)
            foreach (var item in category.Items)
                if (item.Id == (short)id)
                    return item;
        return null;
    }

    /// <summary>The index of a channel; -1 when there is none with this name.</summary>
    public int GetChannelId(string channel) => Array.IndexOf(ColorChannels, channel);

    protected override void OnLoad() => UpdateIds();
}
