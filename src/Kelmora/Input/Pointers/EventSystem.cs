using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;

namespace Kelmora.Input;

/// <summary>
/// Sends pointer events to the interface. A press becomes a drag after the same length on every screen.
/// </summary>
public sealed class EventSystem : PointerSystem
{
    public float DragThesholdInches = 0.1f;

    protected override void OnCreate()
    {
        base.OnCreate();
        DragThreshold = (int)MathF.Ceiling(DragThesholdInches * InputState.DotsPerInch);
    }
}
