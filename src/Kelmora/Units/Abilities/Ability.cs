using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>A bought item that the player uses, usually at a place that he chooses.</summary>
public class Ability : StoreItemKv, IStoreItemWorldEnabled
{
    /// <summary>True when the ability can only be used while a building sells it.</summary>
    public bool RequirePurchaseVector = true;

    /// <summary>True when the player has to choose a place for it.</summary>
    public bool RequireLocation = true;

    /// <summary>The message for the player when using it had no effect.</summary>
    public virtual string Refusal => "This can't be used here.";

    public virtual bool GetIsEnabled(World world) =>
        !RequirePurchaseVector || world.Play?.AllStructures?.GetItemHasPurchaseVector(this) == true;

    /// <summary>Uses the ability. False when that had no effect; then it is not used up.</summary>
    public virtual bool InvokeAbility(World world, Squad? source, Vector3 target) => true;
}
