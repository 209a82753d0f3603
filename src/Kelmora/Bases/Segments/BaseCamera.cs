using Kelmora.Engine.Graphics;
using Kelmora.Input;

namespace Kelmora.Bases;

/// <summary>Gives a base, or one of its stages, another camera, depending on the base's mode and level.</summary>
public sealed class BaseCamera : BaseConditional<BaseCamera.Data>
{
    public record struct Data(Camera? Camera, ViewablePolygon? Viewable);

    public override void SetState(int index)
    {
        base.SetState(index);
        if (index < 0 || ((IBaseSegmentCamera?)BaseStage ?? BaseSegment) is not { } target)
            return;
        var (camera, viewable) = Conditions[index].Data;
        if (target.GetActiveCamera() is RawCamera raw && ReferenceEquals(raw.Camera, camera))
            return;
        if (viewable is not null)
            target.SetActiveCamera(viewable);
        else if (camera is not null)
            target.SetActiveCamera(new RawCamera(camera));
    }
}
