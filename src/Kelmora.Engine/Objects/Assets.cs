namespace Kelmora.Engine;

/// <summary>
/// The authored assets, found by name. Every start of the game makes a new set, so that changes to an asset never reach
/// the next run.
/// </summary>
public static class Assets
{
    private static readonly List<Action> Makers = [];
    private static readonly List<Asset> All = [];
    private static readonly Dictionary<string, List<Asset>> ByName = [];
    private static int _made;
    private static bool _isMaking;

    /// <summary>Adds a function that makes a part of the set, by calling <see cref="Add"/> for each asset.</summary>
    public static void Register(Action make) => Makers.Add(make);

    public static T Add<T>(T asset) where T : Asset
    {
        All.Add(asset);
        if (!ByName.TryGetValue(asset.Name, out var namesakes))
            ByName[asset.Name] = namesakes = [];
        namesakes.Add(asset);
        if (!_isMaking)
            asset.Load();
        return asset;
    }

    /// <summary>The asset of a type and name, or null when there is none.</summary>
    public static T? Find<T>(string name) where T : class
    {
        Require();
        if (ByName.TryGetValue(name, out var namesakes))
            foreach (var asset in namesakes)
                if (asset is T found && !asset.IsDestroyed)
                    return found;
        return null;
    }

    /// <summary>Adds all assets of a type to the caller's list, in the order in which they were made.</summary>
    public static void GetAll<T>(List<T> results) where T : class
    {
        Require();
        foreach (var asset in All)
            if (asset is T found && !asset.IsDestroyed)
                results.Add(found);
    }

    /// <summary>Destroys the present assets and makes a new set.</summary>
    public static void Renew()
    {
        End();
        Require();
    }

    /// <summary>Destroys the present assets and forgets the functions that make them.</summary>
    public static void Clear()
    {
        End();
        Makers.Clear();
    }

    private static void End()
    {
        for (var i = All.Count - 1; i >= 0; i--)
            All[i].Destroy();
        All.Clear();
        ByName.Clear();
        _made = 0;
    }

    private static void Require()
    {
        if (_made == Makers.Count || _isMaking)
            return;
        _isMaking = true;
        try
        {
            while (_made < Makers.Count)
                Makers[_made++]();
        }
        finally
        {
            _isMaking = false;
        }
        for (var i = 0; i < All.Count; i++)
            All[i].Load();
    }
}
