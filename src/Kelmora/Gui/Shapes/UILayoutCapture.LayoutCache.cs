/*
 * Holds the values of one part at one moment, and either moves a part towards them or measures how
 * far away it is. Apply reads the part's present values on each call, so its share is of the way
 * that is left. In both directions the mask is turned into factors of 0 and 1, which cancel the
 * values that are not chosen.
 */
using Kelmora.Engine.Interface;

namespace Kelmora.Gui;

partial class UILayoutCapture
{
    /// <summary>
    /// Stored as the alpha of a part without a group; Apply then leaves the alpha alone.
    /// </summary>
    private const float NoGroup = -1;

    /// <summary>
    /// The layout of one part. Anchors and offsets are those of the lower left and the upper right corner.
    /// </summary>
    public readonly record struct LayoutCache(bool Enabled, Vector4 Anchors, Vector4 Offsets, Vector2 Pivot, float Alpha)
    {
        public LayoutCache(RectTransform rect, CanvasGroup? group) : this(
            rect.SceneObject.Active, new(rect.AnchorMin, rect.AnchorMax.X, rect.AnchorMax.Y),
            new(rect.OffsetMin, rect.OffsetMax.X, rect.OffsetMax.Y), rect.Pivot, group?.Alpha ?? NoGroup)
        {
        }

        /// <summary>
        /// Two calls with 0.5 take a value from 0 to 50 and then to 75, if 100 is stored.
        /// </summary>
        internal void Apply(RectTransform rect, CanvasGroup? group, float lerp, ControlMask mask)
        {
            var step = Scalar.Clamp01(lerp);
            // Has to be read before the first write, since the steps below can change each other's
            // values.
            var now = new LayoutCache(rect, group);
            // The pivot comes first, because changing it moves the part. Offsets that the mask contains then move it
            // back.
            if ((mask & ControlMask.Pivot) != 0)
                rect.Pivot = now.Pivot + (Pivot - now.Pivot) * step * Chosen2(mask, ControlMask.PivotX);
            if ((mask & ControlMask.Anchors) != 0)
            {
                var anchors = now.Anchors + (Anchors - now.Anchors) * step * Chosen4(mask, ControlMask.AnchorMinX);
                rect.SetAnchors(new(anchors.X, anchors.Y), new(anchors.Z, anchors.W));
            }
            if ((mask & ControlMask.Offsets) != 0)
            {
                var moved = new Vector4(rect.OffsetMin, rect.OffsetMax.X, rect.OffsetMax.Y);
                // Starts from the offsets as the steps above left them, so those not chosen stay
                // there. Chosen ones blend from the earlier value: with 10 before, 30 now, 20
                // stored and a step of 0.5, the result is 15.
                var offsets = moved + (now.Offsets + (Offsets - now.Offsets) * step - moved) * Chosen4(mask, ControlMask.OffsetMinX);
                rect.SetOffsets(new(offsets.X, offsets.Y), new(offsets.Z, offsets.W));
            }
            // A part is switched on at the first call but off only when lerp reaches 1, so it
            // stays visible while it moves.
            if ((mask & ControlMask.Enabled) != 0 && (Enabled || lerp >= 1))
                rect.SceneObject.Active = Enabled;
            if ((mask & ControlMask.Alpha) != 0 && group is not null && Alpha != NoGroup)
                group.Alpha += (Alpha - group.Alpha) * step;
        }

        internal float DistanceTo(in LayoutCache now, ControlMask mask)
        {
            var anchors = (Anchors - now.Anchors) * Chosen4(mask, ControlMask.AnchorMinX);
            var offsets = (Offsets - now.Offsets) * Chosen4(mask, ControlMask.OffsetMinX);
            // Fractions, units and alpha are added without weights, and a different enabled state
            // counts as 1.
            return ((Pivot - now.Pivot) * Chosen2(mask, ControlMask.PivotX)).Length()
                + new Vector2(anchors.X, anchors.Y).Length() + new Vector2(anchors.Z, anchors.W).Length()
                + new Vector2(offsets.X, offsets.Y).Length() + new Vector2(offsets.Z, offsets.W).Length()
                + ((mask & ControlMask.Enabled) != 0 && Enabled != now.Enabled ? 1 : 0)
                + ((mask & ControlMask.Alpha) != 0 ? MathF.Abs(Alpha - now.Alpha) : 0);
        }

        /// <summary>Reads four bits of the mask, beginning with the given one, as 0 or 1 each.</summary>
        private static Vector4 Chosen4(ControlMask mask, ControlMask first)
        {
            // The division shifts the first bit down to the lowest place: OffsetMinY alone is 32 /
            // 16 = 2, which gives 0, 1, 0, 0.
            var bits = (uint)mask / (uint)first;
            return new(bits & 1, bits >> 1 & 1, bits >> 2 & 1, bits >> 3 & 1);
        }

        private static Vector2 Chosen2(ControlMask mask, ControlMask first) => Chosen4(mask, first) is var chosen ? new(chosen.X, chosen.Y) : default;
    }
}
