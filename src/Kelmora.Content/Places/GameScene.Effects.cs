
namespace Kelmora.Content.Places;

// Whatever flashes, bursts, floats or marks a place.
internal static partial class GameScene
{
    private static void BuildEffects(Play play)
    {
    }
}
