using Kelmora.Content.Kinds;
using Kelmora.Input;

namespace Kelmora.Content.Places;

// What the player's hands do to the world: selecting, placing, ordering.
internal static partial class GameScene
{
    private static void BuildHands(Play play)
    {
        var world = play.World!;
        world.WorldLayer = 1 << Layers.World;
        world.Selection = AddSystem<SelectionManager>(world, "Selection");
        play.PlacementManager = play.SceneObject.Add<PlacementManager>();
    }
}
