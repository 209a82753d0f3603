using Kelmora.Content.Kinds;
using Kelmora.Store;

namespace Kelmora.Content.Places;

// What the player holds, and who sells.
internal static partial class GameScene
{
    private static void BuildStore(Play play)
    {
        play.StandardResource = Assets.Find<Currency>(Money.Coins);
        play.PremiumResource = Assets.Find<Currency>(Money.Gems);
        play.Resources = [AddPurse(play, play.StandardResource, 500), AddPurse(play, play.PremiumResource, 10)];
    }

    private static ResourceItem AddPurse(Play play, Currency? currency, double start) =>
        (ResourceItem)play.SceneObject.Add(new ResourceItem { Currency = currency, FileId = currency?.FileId, StartingAmount = start });
}
