namespace Kelmora.Units;

/// <summary>An air strike. It has no effect yet, so using it always fails.</summary>
public sealed class AbilityMissileStrike : Ability
{
    public override bool InvokeAbility(World world, Squad? source, Vector3 target) => false;
}
