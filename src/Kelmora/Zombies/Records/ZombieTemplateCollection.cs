namespace Kelmora.Zombies;

/// <summary>Kinds of zombies to choose from, some of them perhaps taken from other collections.</summary>
public class ZombieTemplateCollection : Asset
{
    public ZombieTemplateCollection[] Inherit = [];
    public EZombie[] OwnTemplates = [];

    private List<EZombie>? _combined;

    /// <summary>All kinds of the collection. A kind that is named twice is chosen twice as often.</summary>
    public IReadOnlyList<EZombie> Templates
    {
        get
        {
            if (_combined is not null)
                return _combined;
            _combined = [];
            foreach (var collection in Inherit)
                _combined.AddRange(collection.Templates);
            _combined.AddRange(OwnTemplates);
            return _combined;
        }
    }
}
