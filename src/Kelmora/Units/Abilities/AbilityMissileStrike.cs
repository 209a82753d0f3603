namespace Kelmora.Units;

/// <summary>Nobody answers this call yet.</summary>
public sealed class AbilityMissileStrike : Ability
{
    public override bool InvokeAbility(World world, Squad? source, Vector3 target) => false;
}
