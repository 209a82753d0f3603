namespace Kelmora.Store;

/// <summary>Brings a turret to the base that buys it.</summary>
public class Modification_SpawnTurret : Modification, IModificationWithMutator
{
    /// <summary>Negative levels count down from one above the highest that was ever reached.</summary>
    public int Level = -2;

    /// <summary>
    /// At least so far below the best that was ever reached; a base that takes only better ones gets none, nor one without room.
    /// The lowest of all is no gift: every crate holds one.
    /// </summary>
    public int BelowBest;

    public override bool Verify(StoreContext context) => context is StoreContext_BaseSegment store
        && (BelowBest == 0 || store.GetTurretSpawn(Level) is { } turret && store.Segment!.World is { } world
            && turret.GlobalLevel > 0 && turret.GlobalLevel <= world.ChallengeSystem?.Statistics.MaxTurretGlobalLevel - BelowBest && world.HasRoomFor(turret));

    public override bool Invoke(StoreContext context)
    {
        if (context is not StoreContext_BaseSegment store || store.GetTurretSpawn(Level) is not { } turret)
            return false;
        store.Segment!.World!.ForceSpawnTurret(turret, forceSpawn: true, selectCrate: true);
        return base.Invoke(context);
    }

    public void MutateTier(StoreContext context, ref StoreItem.TierData tier)
    {
        if ((context as StoreContext_BaseSegment)?.GetTurretSpawn(Level) is not { Type: { } type })
            return;
        tier.Icon = type.Icon;
        // Which one it is counts for more than how it looks.
        tier.Description = type.Name;
    }
}
