using Kelmora.Content.Kinds;
using Kelmora.Content.Look;
using Kelmora.Engine.Interface;
using Kelmora.Input;

namespace Kelmora.Content.Pages;

/// <summary>Handles mouse, keys and touches on the world, below all pages.</summary>
internal static class WorldHands
{
    public static UXPlayDispatcher Build(SceneObject page)
    {
        // The surface takes what no control has taken, so it lies below all pages, even those built before.
        var surface = page.AddRect<UXInteractionSurface>("Surface").Fill();
        surface.Transform.SiblingIndex = 0;
        var dispatcher = page.AddRect<UXPlayDispatcher>("Hands");
        dispatcher.Interactions = surface;
        dispatcher.PickLayer = 1 << Layers.Pick | 1 << Layers.Slots;

        var hands = new SceneObject("World hands", dispatcher.SceneObject);
        dispatcher.Placement = hands.Add(new UXPlacement { PlaceMask = 1 << Layers.World });
        dispatcher.GameInteractions = hands.Add(new UXGameInteractionDispatcher
        {
            EntityDrag = hands.Add(new UXEntityDragInteraction { HitLayer = 1 << Layers.World }),
            EntityTap = hands.Add<UXEntityTapInteraction>(),
            EntityOrder = hands.Add<UXEntityOrderInteraction>(),
            EntitySelect = hands.Add<UXEntitySelectInteraction>(),
            EntityMove = hands.Add<UXEntityMoveInteraction>(),
            CameraControls = hands.Add<UXCameraControls>(),
            CameraControlsSegment = hands.Add<UXCameraControlsSegment>(),
        });
        return dispatcher;
    }
}
