namespace Kelmora.Rendering;

/// <summary>The catalogue of everything that characters can wear, and of the colours it comes in.</summary>
public class CustomizableIds : Asset
{
    /// <summary>An id names a category by its place times this, plus the item's place in it.</summary>
    public const int ItemsPerCategory = 32;

    private const int CategoriesSaved = 8;

    public CustomizableCategory[] Categories = [];
    public NamedColor[] Colors = [];

    /// <summary>A look holds one colour for each.</summary>
    public string[] ColorChannels = [];

    public readonly record struct NamedColor(string Name, Color32 Color);

    /// <summary>Gives every item its id. Called when the catalogue is complete.</summary>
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

    /// <summary>-1 when there is none of this name.</summary>
    public int GetChannelId(string channel) => Array.IndexOf(ColorChannels, channel);

    protected override void OnLoad() => UpdateIds();
}
