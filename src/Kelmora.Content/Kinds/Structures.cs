using Kelmora.Bases;

namespace Kelmora.Content.Kinds;

/// <summary>Everything that can stand in a slot or on free ground, for saves.</summary>
public static class Structures
{
    public const string All = "Everything built";

    internal static void Make()
    {
        Assets.Add(new BuildingType { Name = Places.BaseBuilder.BeaconKind, FileId = "beacon", Description = "Raised by hand, it wakes the base.", Size = new(3.2f, 3.2f) });
        Assets.Add(new BuildingCollection
        {
            Name = All,
            Inherit = [Find(Buildings.All), Find(Turrets.All), Find(Crates.All)],
        });
    }

    private static BuildingCollection Find(string name) => Assets.Find<BuildingCollection>(name)!;
}
