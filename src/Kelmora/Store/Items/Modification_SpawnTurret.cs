namespace Kelmora.Store;

/// <summary>Gives a turret to the base that buys this.</summary>
public class Modification_SpawnTurret : Modification, IModificationWithMutator
{
    /// <summary>
    /// The level of the turret. Negative levels count down from one above the highest level ever reached.
    /// </summary>
    public int Level = -2;

    /// <summary>
    /// How many levels the turret has to be below the best one ever reached. If this isn't 0, the item is only offered
    /// when the base has room for the turret, and never for a turret of level 0.
    /// </summary>
    public int BelowBest;

    public override bool Verify(StoreContext context) => context is StoreContext_BaseSegment store
        && (BelowBest == 0 || store.GetTurretSpawn(Level) is { } turret && store.Segment!.World is { } world
            && turret.GlobalLevel > 0 && turret.GlobalLevel <= world.ChallengeSystem?.Statistics.MaxTurretGlobalLevel - BelowBest && world.HasRoomFor(turret));

    public override bool Invoke(StoreContext context)
    {
        if (context is not StoreContext_BaseSegment store || store.GetTurretSpawn(Level) is not { } turret)
            return false;
        store.Segment!.World!.ForceSpawnTurret(turret, forceSpawn: true, selectCrate: true, home: store.Segment);
        return base.Invoke(context);
    }

    public void MutateTier(StoreContext context, ref StoreItem.TierData tier)
    {
        if ((context as StoreContext_BaseSegment)?.GetTurretSpawn(Level) is not { Type: { } type })
            return;
        tier.Icon = type.Icon;
        // On this card, the name of the turret is more important than a description.
        tier.Description = type.Name;
    }
}
