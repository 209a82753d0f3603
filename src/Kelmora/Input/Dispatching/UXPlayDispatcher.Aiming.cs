using Kelmora.Engine.Graphics;

namespace Kelmora.Input;

// The view of a base moves as panels open and close, and a hand may be on its way meanwhile.
public sealed partial class UXPlayDispatcher
{
    /// <summary>From the eye to the button.</summary>
    private const double HandSeconds = 0.35;

    private readonly Queue<(double Time, CameraData View)> _seen = [];

    private void RememberView(Camera main)
    {
        _seen.Enqueue((Clock.UnscaledNow, new(main)));
        while (_seen.Peek().Time < Clock.UnscaledNow - HandSeconds)
            _seen.Dequeue();
    }

    /// <summary>What can be carried or chosen and lay there when the hand set out for it; nothing of the base that was looked at before.</summary>
    private Component? FindAimedAt(Camera main, Vector2 screen)
    {
        if (IsExploring || !_seen.TryPeek(out var seen))
            return null;
        var area = main.PixelRect;
        return RaycastEntity(seen.View.ViewportPointToRay((screen - area.Min) / area.Size, main.Aspect)) is (IEntityDraggable or IEntitySelectable) and Component thing
            && (thing is not MonoEntity { Segment: { } home } || PlayUI?.GetIsViewing(home) == true) ? thing : null;
    }
}
