/*
 * Poses the price button and the icon in each frame from the time since the last purchase; without
 * a purchase both are at rest.
 */
using Kelmora.Engine.Interface;
using Kelmora.Foundation;

namespace Kelmora.Menus;

// Animates the card of a turret that was bought.
public partial class UITurretStoreItem
{
    private const float WobbleDuration = 1;
    private const float RiseDuration = 2f / 11;
    /// <summary>
    /// Hop repeats 1 / FallDuration as 2 and Resting - Raised as 0.15, so change them together.
    /// </summary>
    private const float FallDuration = 0.5f;
    private const float Raised = 0.35f;
    private const float Resting = 0.5f;

    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    private void Hop()
    {
        var time = _purchaseTime.IsSet ? _purchaseTime.TimeSinceEvent : float.MaxValue;
        if (CostButton is not null)
        {
            // The clamp fades the wobble out by 0.5 seconds, so the scale is 1 from then on.
            var wobble = time < WobbleDuration ? 1 + 0.07f * MathF.Sin(-18 * time) * Scalar.Clamp01(1 - 2 * time) : 1;
            CostButton.Transform.LocalScale = new(wobble);
        }
        if (Icon?.Transform is not RectTransform icon)
            return;
        var y = icon.Pivot.Y;
        // The rise starts from the pivot as it stands, so that a purchase during a hop doesn't
        // make the icon jump.
        if (time < RiseDuration)
            y += (Raised - y) * Easing.StatefulPowerOut(time, Clock.FrameTime, RiseDuration);
        else if (time < RiseDuration + FallDuration)
            y = Resting - 0.15f * Easing.Bounce(1, 0, 2 * (time - RiseDuration));
        else
            y = Resting;
        icon.Pivot = icon.Pivot with { Y = y };
    }
}
