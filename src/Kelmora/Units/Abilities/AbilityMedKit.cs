using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>Heals every soldier of the squad, including the fallen.</summary>
public sealed class AbilityMedKit : Ability
{
    /// <summary>The most hit points that one soldier gets; 0 or less for no limit.</summary>
    public int MaxHeal = -1;

    public AudioClipBundle? Sound_Heal;

    public override string Refusal => "Everybody is well. It is kept for later.";

    public override bool InvokeAbility(World world, Squad? source, Vector3 target)
    {
        if (source is null)
            return false;
        var isUsed = false;
        foreach (var soldier in source.Soldiers)
        {
            var missing = soldier.MaxHitPoints - soldier.HitPoints;
            if (missing <= 0)
                continue;
            soldier.DeltaHitPoints(MaxHeal > 0 ? Math.Min(missing, MaxHeal) : missing);
            isUsed = true;
        }
        if (isUsed)
            Sound_Heal.Begin().SetPosition(source.GetPosition()).Play();
        return isUsed;
    }
}
