/*
 * Keeps a list of the buildings in Source that satisfy each entry of Keywords, in the order of the
 * source. The list is worked out on load, and UpdateListItems has to run again after Source or
 * Keywords change. Lookups and enumeration read only that list.
 */
using System.Collections;
using Kelmora.Engine.Interface;

namespace Kelmora.Bases;

/// <summary>Chooses buildings of a catalogue by keywords, for a menu. A keyword after "!" excludes buildings.</summary>
public class BuildingFilter : Asset, IReadOnlyList<EBuilding>
{
    public BuildingCollection? Source;
    public string[] Keywords = [];
    public Sprite? Icon;

    private readonly List<EBuilding> _buildings = [];

    public int Count => _buildings.Count;
    public EBuilding this[int index] => _buildings[index];
    public IReadOnlyList<EBuilding> Buildings => _buildings;

    public EBuilding? FindByFileId(string? id)
    {
        foreach (var building in _buildings)
            if (building.Type?.FileId == id)
                return building;
        return null;
    }

    public void UpdateListItems()
    {
        if (Source is null)
            return;
        _buildings.Clear();
        // A building without keywords is left out even when the filters only exclude. With no
        // filters, each building that has a keyword passes.
        foreach (var building in Source.Buildings)
            if (building.Keywords is { Length: > 0 } keywords && Array.TrueForAll(Keywords, filter => Passes(filter, keywords)))
                _buildings.Add(building);
    }

    public List<EBuilding>.Enumerator GetEnumerator() => _buildings.GetEnumerator();
    IEnumerator<EBuilding> IEnumerable<EBuilding>.GetEnumerator() => _buildings.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => _buildings.GetEnumerator();

    protected override void OnLoad() => UpdateListItems();

    /// <summary>
    /// With the filters "a" and "!b", the keywords [a, c] pass and [a, b] fail.
    /// </summary>
    private static bool Passes(string filter, string[] keywords) =>
        filter.StartsWith('!') ? Array.IndexOf(keywords, filter[1..]) < 0 : Array.IndexOf(keywords, filter) >= 0;
}
