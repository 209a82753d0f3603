/*
 * Spreads one activation from 0 to 1 over a list of rows, giving each its own overlapping stretch.
 * No state is kept between calls: each row is set from the activation alone.
 */
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class UIPageAnimated
{
    /// <summary>Slides rows away one after the other, beginning with the first. Later rows slide further.</summary>
    public static void AnimateSlide(IReadOnlyList<RectTransformInfo> items, float activation, float amount)
    {
        const float gap = 0.1f;
        const float share = 0.5f;
        for (var i = 0; i < items.Count; i++)
        {
            var rect = items[i].Transform;
            // With 5 rows the factor is 1, so row 0 leaves while activation falls from 1 to 0.5,
            // and row 4 from 0.6 to 0.1.
            var lerp = Scalar.Clamp01(((1 - activation) * (items.Count * gap + share) - i * gap) / share);
            var power = i + 3;
            rect.SceneObject.Active = lerp < 1;
            items[i].Offset = new(0, Easing.PowerIn(0, (i + 1) * amount, power, lerp));
            rect.LocalRotation = Turn.Euler(0, 0, Easing.PowerIn(0, 5, power, lerp));
            // Height grows as width shrinks, which keeps the area: row 5 ends at 2/3 width and 1.5
            // height.
            var squeeze = Easing.PowerIn(1, 1 / (i * gap + 1), power, lerp);
            rect.LocalScale = new(squeeze, 1 / squeeze, 1);
        }
    }

    /// <summary>Brings rows forward from a depth to their places, one after the other.</summary>
    public static void AnimateZoom(IReadOnlyList<RectTransformInfo> items, float activation, float depth)
    {
        const float gap = 0.05f;
        // Runs just far enough for the last row to arrive at activation 1: with 3 rows to 1.1,
        // where row 2 moves from 0.1 to 1.1.
        var at = ((items.Count - 1) * gap + 1) * activation;
        for (var i = 0; i < items.Count; i++)
        {
            var lerp = Mathf2.Unlerp(i * gap, i * gap + 1, at);
            items[i].Transform.SceneObject.Active = lerp > 0;
            items[i].Depth = Easing.PowerOut(depth, 0, i + 2, lerp);
            items[i].Alpha = Easing.PowerInOut(0, 1, 2, lerp);
        }
    }
}
