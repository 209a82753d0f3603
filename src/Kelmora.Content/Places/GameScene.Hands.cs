using Kelmora.Content.Kinds;

namespace Kelmora.Content.Places;

// What the player's hands do to the world: selecting, placing, ordering.
internal static partial class GameScene
{
    private static void BuildHands(Play play)
    {
        play.World!.WorldLayer = 1 << Layers.World;
    }
}
