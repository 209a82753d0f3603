/*
 * Lays the frame over the card it is given, and hides it when there is none. UpdateForRect has to
 * be called in each frame, because one call eases the scale by only one step.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Menus;

/// <summary>The frame around the chosen card, which shrinks into place.</summary>
public class UIBuildPanel_Selection : Component
{
    private const float StartScale = 1.2f;
    private const float SnapRate = 5;

    public void UpdateForRect(RectTransform? target)
    {
        if (target is null)
        {
            SceneObject.Active = false;
            return;
        }
        if (Transform is not RectTransform { Parent: RectTransform parent } frame)
            return;
        if (!SceneObject.Active)
        {
            SceneObject.Active = true;
            frame.LocalScale = new(StartScale);
        }
        frame.LocalScale = new(Easing.PowerEase(frame.LocalScale.X, 1, 2, SnapRate * Clock.FrameTime));
        var place = target.RectIn(parent);
        // With both anchors on the parent's pivot, the offsets alone set the corners, so the frame
        // takes the size of the card too.
        frame.SetAnchors(parent.Pivot, parent.Pivot);
        frame.SetOffsets(place.Min, place.Max);
    }
}
