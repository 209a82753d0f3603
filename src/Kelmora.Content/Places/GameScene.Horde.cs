
namespace Kelmora.Content.Places;

// The sleepers: where they rise, walk and are drawn.
internal static partial class GameScene
{
    private static void BuildHorde(Play play)
    {
    }
}
