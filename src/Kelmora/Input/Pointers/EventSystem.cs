using Kelmora.Engine.Devices;
using Kelmora.Engine.Interface;

namespace Kelmora.Input;

/// <summary>Tells the interface what the pointers do; a press becomes a drag by a length that is the same on every screen.</summary>
public sealed class EventSystem : PointerSystem
{
    public float DragThesholdInches = 0.1f;

    protected override void OnCreate()
    {
        base.OnCreate();
        DragThreshold = (int)MathF.Ceiling(DragThesholdInches * InputState.DotsPerInch);
    }
}
