using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Hud;

namespace Kelmora.Menus;

// What was bought hops, and its button shakes.
public partial class UITurretStoreItem
{
    private const float WobbleDuration = 1;
    private const float RiseDuration = 2f / 11;
    private const float FallDuration = 0.5f;
    private const float Raised = 0.35f;
    private const float Resting = 0.5f;

    private static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    private bool isHeld;

    /// <summary>Turrets on the floor can be pressed and carried. These only look as if: what is for sale is bought by its price.</summary>
    private void TellOfPress(bool isForSale)
    {
        if (InputState.WentDown(MouseButton.Left) || InputState.WentDown(MouseButton.Right))
            isHeld = PointerSystem.Current?.IsOver(SceneObject) == true;
        if (!isHeld || InputState.IsHeld(MouseButton.Left) || InputState.IsHeld(MouseButton.Right))
            return;
        isHeld = false;
        if (CostButton is null || PointerSystem.Current?.IsOver(CostButton.SceneObject) != false)
            return;
        if (isForSale)
            UIPlay.Instance?.ShowToolAlert("Its price buys it. It finds a ring by itself.", Transform);
        else
            // It says why not.
            Purchase();
    }

    private void Hop()
    {
        var time = purchaseTime.IsSet ? purchaseTime.TimeSinceEvent : float.MaxValue;
        if (CostButton is not null)
        {
            var wobble = time < WobbleDuration ? 1 + 0.07f * MathF.Sin(-18 * time) * Scalar.Clamp01(1 - 2 * time) : 1;
            CostButton.Transform.LocalScale = new(wobble);
        }
        if (Icon?.Transform is not RectTransform icon)
            return;
        var y = icon.Pivot.Y;
        if (time < RiseDuration)
            y += (Raised - y) * Easing.StatefulPowerOut(time, Clock.FrameTime, RiseDuration);
        else if (time < RiseDuration + FallDuration)
            y = Resting - 0.15f * Easing.Bounce(1, 0, 2 * (time - RiseDuration));
        else
            y = Resting;
        icon.Pivot = icon.Pivot with { Y = y };
    }
}
