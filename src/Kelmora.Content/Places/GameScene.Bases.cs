using Kelmora.Bases;
using Kelmora.Content.Kinds;
using Kelmora.Content.Lands;
using Kelmora.Store;

namespace Kelmora.Content.Places;

// The chain of bases, with all that stands in them.
internal static partial class GameScene
{
    private static void BuildBases(Play play)
    {
        var shore = AddSystem<BaseSegment>(play.World!, "Shore base");
        shore.Transform.Position = new(StarterLand.Shore.Place.X, StarterLand.Shore.Height, StarterLand.Shore.Place.Y);
        shore.FileId = "shore";
        shore.LevelConfigurations = [new BaseSegmentConfiguration { PassiveIncomePerMinute = new ResourceSet(play.StandardResource, 60) }];
        shore.StoreContext = shore.SceneObject.Add<StoreContext_BaseSegment>();
        shore.StoreContext.AvailableItems = [.. StoreItems.ForBases];
        shore.StoreContext.DefaultPurchased = [StoreItems.NightShift];
        shore.Configuration.InitialMode = BaseSegment.Modes.Activated;
        play.World!.StaticEntities ??= play.World.SceneObject.Add<WorldProxy>();
        play.World.StaticEntities.StaticEntities = [.. play.World.StaticEntities.StaticEntities, .. BuildingSlots.Build(shore, 0.35f, 5.9f, 1, 0, 0, 0, 0, 1, 2)];
    }
}
