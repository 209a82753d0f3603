using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>Marks that follow things on the screen. It is there only while it has one to show.</summary>
public abstract class UIIndicator : Component
{
    /// <summary>The nearest one above.</summary>
    public Canvas? Canvas => field ??= GetAbove<Canvas>();
}
