using Kelmora.Content.Sounds;

namespace Kelmora.Content.Kinds;

/// <summary>Registers everything that scenes share as assets. A new table of kinds has to be added here.</summary>
internal static class AllKinds
{
    public static void Register() => Assets.Register(static () =>
    {
        // Later tables may look up the earlier ones.
        SoundTable.Make();
        Impacts.Make();
        Money.Make();
        Wardrobe.Make();
        Weapons.Make();
        Upgrades.Make();
        StoreItems.Make();
        ZombieKinds.Make();
        Buildings.Make();
        Abilities.Make();
        Turrets.Make();
        TurretActions.Make();
        Crates.Make();
        Structures.Make();
    });
}
