using Kelmora.Foundation;
using Kelmora.Menus;

namespace Kelmora.Missions;

public partial class MissionSupplyDrop
{
    /// <summary>One drop: first it is on its way, then it lies there.</summary>
    public sealed class SupplyInstance(MissionSupplyDrop mission) : MissionInstanceV2(mission.System, mission)
    {
        /// <summary>The time until the drop is gone again.</summary>
        public TimeSpan Timer;

        /// <summary>The index of the place where the drop comes down.</summary>
        public int Place = Chance.Range(0, Math.Max(mission.SupplySpawnPoints?.Count ?? 0, 1));

        /// <summary>How long the drop lies there, at the end of <see cref="Timer"/>.</summary>
        public TimeSpan ExpireDuration;

        public new MissionSupplyDrop Mission => (MissionSupplyDrop)base.Mission;

        public EActivatablePickup? SupplyPickup { get; private set; }
        public StoreItemPair Reward { get; private set; }

        /// <summary>True when the squad has got the contents. Stays true when the script begins anew.</summary>
        public bool IsDelivered { get; set; }

        /// <summary>Where the drop came down.</summary>
        public override Vector3 Position => SupplyPickup.IsAlive() ? SupplyPickup.Position : base.Position;

        public bool HasBegan => Timer <= ExpireDuration;
        public TimeSpan TimeUntilExpire => Timer;

        /// <summary>Lets the drop come down at its place, or removes what is left of it.</summary>
        public void RegisterActivation(bool enable)
        {
            if (!enable)
            {
                if (SupplyPickup.IsAlive())
                    SupplyPickup.DestroySelf();
                SupplyPickup = null;
                return;
            }
            if (SupplyPickup is not null || Mission.SupplyDropTemplate is not { } template || World is not { } world)
                return;
            SupplyPickup = MonoEntityExt.CreateUncontainedDisabled(template, world.Transform);
            if (Mission.SupplySpawnPoints is { Count: > 0 } points)
                points.ApplyToTransform(Place % points.Count, SupplyPickup.Transform);
            SupplyPickup.SceneObject.Active = true;
            SupplyPickup.SetContainer(world);
        }

        /// <summary>The contents of the drop; chosen when they are first asked for.</summary>
        public StoreItemPair RequireReward()
        {
            if (!Reward.IsValid && World?.Play is { } play)
                Reward = Mission.ChooseReward(play);
            return Reward;
        }
    }

    private StoreItemPair ChooseReward(Play play)
    {
        using var candidates = new StaticList<StoreItemPair>();
        foreach (var item in RewardItems)
        {
            if (play.Store_Inventory is not { } bag || !bag.AvailableItems.Contains(item))
            {
                candidates.Add(new(play.Store_Play, item));
                continue;
            }
            var owned = bag.GetPurchase(item);
            if (owned.IsMaxed)
                continue;
            candidates.Add(new(bag, item));
            // The list is in order of importance: what stands behind an item comes only once the player has that item.
            if (!owned.IsPurchased)
                break;
        }
        return candidates.Count > 0 ? candidates.SelectRandom() : default;
    }
}
