using Kelmora.Units;

namespace Kelmora.Content.Kinds;

/// <summary>What the hero holds in his hands.</summary>
public static class Weapons
{
    public const string Rifle = "Rifle";

    internal static void Make()
    {
        Add(Rifle, "w-rifle", Shots.Rifle(), damage: 1, shots: 3, interval: 0.1f, cooldown: 1);
    }

    private static void Add(string name, string fileId, ShootEffect effect, int damage, int shots, float interval, float cooldown) => Assets.Add(new EI_Weapon
    {
        Name = name,
        FileId = fileId,
        ShootEffect = effect,
        BaseDamage = damage,
        BurstCount = shots,
        BurstInterval = interval,
        FireCooldown = cooldown,
        Visuals = [Wardrobe.Find(name)],
    });
}
