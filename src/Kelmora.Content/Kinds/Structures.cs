using Kelmora.Bases;
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Content.Sounds;
using Kelmora.Engine.Collision;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The catalogue of everything that can stand in a slot or on free ground, for saves, and the parts of the bases
/// themselves.
/// </summary>
public static class Structures
{
    public const string All = "Everything built";

    /// <summary>The kinds of things that soldiers raise by hand.</summary>
    public const string Beacon = "Beacon", Bunker = "Bunker";

    public static EBuilding LampShed => Find(All).FindByName("Lamp shed")!;

    internal static void Make()
    {
        Assets.Add(new BuildingType
        {
            Name = Beacon, FileId = "beacon", Description = "It wakes the base, and makes it stronger.", Icon = Icons.Beacon,
            Sound_Select = SoundTable.Find("building"), Size = new(3.2f, 3.2f)
        });
        Assets.Add(new BuildingType
        {
            Name = Bunker, FileId = "bunker", Description = "Takes blows that are meant for the beacon.", Icon = Icons.Building,
            Sound_Select = SoundTable.Find("building"), Size = new(3.4f, 2.6f)
        });
        Assets.Add(new BuildingCollection
        {
            Name = All,
            Inherit = [Find(Buildings.All), Find(Turrets.All), Find(Crates.All)],
            Own = [MakeLampShed()],
        });
    }

    /// <summary>Makes the lamp shed. It is scenery, so it costs nothing and is worth nothing.</summary>
    private static EBuilding MakeLampShed()
    {
        var shed = new SceneObject("Lamp shed").Add<EBuilding>();
        shed.Type = Assets.Add(new BuildingType { Name = "Lamp shed", FileId = "lampshed", Cost = default, IsUnlocked = false, Size = new(3, 1.4f) });
        shed.SceneObject.Part("Shelves", Defences.LampShed());
        shed.SceneObject.Add(new BoxCollider { Centre = new(0, 1.1f, 0), Size = new(3, 2.2f, 1.4f) });
        return shed;
    }

    private static BuildingCollection Find(string name) => Assets.Find<BuildingCollection>(name)!;
}
