/*
 * Builds the hero's weapons and registers them as assets, with their shots, pose, looks and store
 * entry. Make holds the rows, and Add turns each into an EI_Weapon. The wardrobe has to be made
 * before, since Add takes the look from it by the weapon's name.
 */
using Kelmora.Content.Look;
using Kelmora.Content.Models;
using Kelmora.Engine.Interface;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Content.Kinds;

/// <summary>
/// The weapons of the hero, one row for each. Found as <c>Assets.Find&lt;EI_Weapon&gt;(Weapons.Rifle)</c>.
/// </summary>
public static class Weapons
{
    /// <summary>
    /// These names are keys as well as labels: the wardrobe has a piece under each, and a name
    /// changed only here makes Wardrobe.Find throw.
    /// </summary>
    public const string Rifle = "Rifle";
    public const string Sprayer = "Sprayer";
    public const string LongBarrel = "Long barrel";
    public const string HotLamp = "Hot lamp";
    public const string FogLamp = "Fog lamp";

    internal static void Make()
    {
        //  name, id, picture, price, what it says, how it fires, damage, shots in a burst, seconds between them, and after them, how it is held
        Add(Rifle, "w-rifle", Icons.Rifle, 0, "Three taps on the shoulder.", Shots.Rifle(), 1, 3, 0.1f, 1);
        Add(Sprayer, "w-sprayer", Icons.Sprayer, 1_500, "Warm steam. Near, but for everybody there.", Shots.Steam("sprayer"), 2, 5, 0.12f, 0.7f,
            Poses.AimFromHip);
        // Sight has no column in the rows, so it is set on the weapon that Add returns, after it
        // has been registered.
        Add(LongBarrel, "w-long", Icons.LongBarrel, 12_000, "One at a time, from afar.", Shots.LongBarrel(), 12, 1, 0.1f, 1.4f, Poses.AimFar).Sight = 1.5f;
        Add(HotLamp, "w-hot", Icons.HotLamp, 50_000, "Light that one can feel.", Shots.Beam("hot lamp", 0.09f), 3, 1, 0.6f, 0.9f, Poses.AimWithOneHand);
        Add(FogLamp, "w-fog", Icons.FogLamp, 600_000, "Goes from one to the next, and the next.", Shots.Lightning("Fog lamp"), 120, 1, 0.6f, 1, Poses.AimHeavy);
    }

    /// <summary>
    /// Registers one weapon and returns it for further changes. The Sprayer's row, for example,
    /// gives bursts of 5 shots with a base damage of 2, 0.12 seconds apart, and 0.7 seconds after
    /// the burst. Without a pose, as for the Rifle, AnimOverride stays null.
    /// </summary>
    private static EI_Weapon Add(
        string name, string fileId, Sprite icon, double price, string says, ShootEffect effect, int damage, int shots, float interval, float cooldown,
        BodyPose? aim = null)
    {
        var cost = new ResourceSet(Assets.Find<Currency>(Money.Coins), price);
        return Assets.Add(new EI_Weapon
        {
            Name = name,
            FileId = fileId,
            MaskId = StoreItems.HeroMask,
            FlatIcon = icon,
            ShootEffect = effect,
            BaseDamage = damage,
            BurstCount = shots,
            BurstInterval = interval,
            FireCooldown = cooldown,
            AnimOverride = aim is { } pose ? People.HeroWith(name, pose) : null,
            Visuals = [Wardrobe.Find(name)],
            VisualsTemplate = Exhibits.OfWeapon(Wardrobe.Find(name)),
            Configuration = new() { Overrides = [new() { Data = new() { Name = name, Description = says, Icon = icon, Cost = cost } }] },
        });
    }
}
