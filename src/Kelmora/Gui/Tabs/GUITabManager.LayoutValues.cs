/*
 * Holds a copy of the frame's scale, anchors and offsets, so that a step can be worked out without
 * touching the frame. A caller builds it from the frame, moves it, and writes it back by Apply.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Gui;

partial class GUITabManager
{
    /// <summary>The layout of the frame.</summary>
    public struct LayoutValues(RectTransform rect)
    {
        public Vector2 Scale = rect.LocalScale.AsVector2();
        public Vector2 AnchorMin = rect.AnchorMin;
        public Vector2 AnchorMax = rect.AnchorMax;
        public Vector2 OffsetMin = rect.OffsetMin;
        public Vector2 OffsetMax = rect.OffsetMax;

        public readonly void Apply(RectTransform frame)
        {
            frame.LocalScale = new(Scale, 1);
            frame.SetAnchors(AnchorMin, AnchorMax);
            frame.SetOffsets(OffsetMin, OffsetMax);
        }

        /// <summary>
        /// Moves towards another layout by a share of the way, on the axes along which the frame opens.
        /// </summary>
        public void MoveTo(in LayoutValues target, Vector2 open, float step)
        {
            // Each call starts from what the last one left: from 100 to 300 with a step of 0.25,
            // the first gives 150 and the second 187.5. The clamp keeps a step above 1 from
            // passing the target.
            step = Scalar.Clamp01(step);
            for (var axis = 0; axis < 2; axis++)
            {
                if (open[axis] == 0)
                    continue;
                AnchorMin[axis] += (target.AnchorMin[axis] - AnchorMin[axis]) * step;
                AnchorMax[axis] += (target.AnchorMax[axis] - AnchorMax[axis]) * step;
                OffsetMin[axis] += (target.OffsetMin[axis] - OffsetMin[axis]) * step;
                OffsetMax[axis] += (target.OffsetMax[axis] - OffsetMax[axis]) * step;
            }
        }

        /// <summary>The frame's rectangle in the space of its parent.</summary>
        public readonly Rect Within(Rect parent, bool clampAnchors = false)
        {
            var (min, max) = (AnchorMin, AnchorMax);
            // Only anchors are clamped. Those from -1 to 0 both become 0, and the offsets alone
            // give the rectangle its size on that axis.
            if (clampAnchors)
                (min, max) = (Vector2.Clamp(min, Vector2.Zero, Vector2.One), Vector2.Clamp(max, Vector2.Zero, Vector2.One));
            return Rect.FromMinMax(parent.Lerp(min) + OffsetMin, parent.Lerp(max) + OffsetMax);
        }
    }
}
