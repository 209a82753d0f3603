using Kelmora.Store;

namespace Kelmora.Units;

/// <summary>Something bought that the player sets off, most often at a place.</summary>
public class Ability : StoreItemKv, IStoreItemWorldEnabled
{
    /// <summary>It can only be used while somebody sells it.</summary>
    public bool RequirePurchaseVector = true;

    /// <summary>The player chooses where.</summary>
    public bool RequireLocation = true;

    /// <summary>Said when nothing came of it.</summary>
    public virtual string Refusal => "This can't be used here.";

    public virtual bool GetIsEnabled(World world) =>
        !RequirePurchaseVector || world.Play?.AllStructures?.GetItemHasPurchaseVector(this) == true;

    /// <summary>False when nothing came of it: then nothing is used up.</summary>
    public virtual bool InvokeAbility(World world, Squad? source, Vector3 target) => true;
}
