using System.Threading.Tasks;
using Kelmora.Engine.Animation;
using Kelmora.Rendering;
using Kelmora.WorldLogic;

namespace Kelmora.Units;

/// <summary>A weapon that is held in the hands: its shot, its rhythm and its look.</summary>
public class EI_Weapon : EquipableItem
{
    /// <summary>The <see cref="GetBurstId"/> of a burst that is over, its cooldown included.</summary>
    public const int BurstOver = int.MaxValue;

    public const string FirePivot = "WeaponFirePivot";

    public ShootEffect? ShootEffect;

    /// <summary>The condition under which the player can get it; null for always.</summary>
    public WorldCondition? IsAvailable;

    public float FireWarmup = 0.01f;
    public int BurstCount = 3;
    public float BurstInterval = 0.1f;
    public float FireCooldown = 1;
    public int BaseDamage = 1;

    /// <summary>The factor on how far the soldier with this weapon sees enemies.</summary>
    public float Sight = 1;

    /// <summary>The animations of a unit that holds the weapon.</summary>
    public AnimatorController? AnimOverride;

    public virtual bool GetIsAvailable(World world) => IsAvailable.IsMet(world);

    /// <summary>How many shots of a burst are due when the burst is that many seconds old.</summary>
    public int GetBurstId(float seconds)
    {
        var time = seconds - FireWarmup;
        if (time - BurstInterval * BurstCount - FireCooldown > 0)
            return BurstOver;
        return (int)Math.Clamp(MathF.Ceiling(time / BurstInterval), 0, BurstCount);
    }

    /// <summary>
    /// How many shots leave between two values of <see cref="GetBurstId"/>: a long frame holds several. A burst that was left begins anew.
    /// </summary>
    public int GetShotsBetween(int before, int now)
    {
        if (before == now || before >= BurstCount)
            return 0;
        return now > BurstCount ? 1 : now - before;
    }

    /// <summary>
    /// When the next burst begins, if this one is over at that age. What a long frame went beyond its end counts for the next.
    /// </summary>
    public float GetNextBurstTime(float seconds)
    {
        var late = seconds - FireWarmup - BurstInterval * BurstCount - FireCooldown;
        return Clock.Time - (late > 0 && late < Clock.FrameTime ? late : 0);
    }

    /// <summary>Fits the weapon to a figure; null when the weapon has no look.</summary>
    public async ValueTask<ModelBoundWeapon?> BindWeapon(World? world, CustomizableModel? model)
    {
        var effect = world is null ? null : ShootEffect?.RequireMutableInstance(world);
        if (Visuals.Length == 0)
        {
            Log.Error($"Weapon {Name} does not have any visuals");
            return null;
        }
        var visuals = Visuals[0];
        var pivot = await visuals.FindPivot(FirePivot);
        if (!model.IsAlive())
            return new ModelBoundWeapon(this, visuals, effect, default);
        model.SetOverrideController(AnimOverride);
        return new ModelBoundWeapon(this, visuals, effect, model.GetMappedTransform(pivot));
    }
}
