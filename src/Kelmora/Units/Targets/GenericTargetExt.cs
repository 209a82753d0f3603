using Kelmora.Zombies;

namespace Kelmora.Units;

public static class GenericTargetExt
{
    /// <summary>Whether the target is this one zombie.</summary>
    public static bool EqualsZombie(this GenericTarget target, uint zombieId) => target.Component is ZSystem && target.Id == zombieId;
}
