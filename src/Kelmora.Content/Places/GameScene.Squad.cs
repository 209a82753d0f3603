
namespace Kelmora.Content.Places;

// The hero, the soldiers, and whom they meet.
internal static partial class GameScene
{
    private static void BuildSquad(Play play)
    {
    }
}
