using Kelmora.Engine.Interface;

namespace Kelmora.Hud;

/// <summary>A layer of marks that follow objects on the screen. Switched off while there are none.</summary>
public abstract class UIIndicator : Component
{
    /// <summary>The nearest canvas above this object.</summary>
    public Canvas? Canvas => field ??= GetAbove<Canvas>();
}
