using Kelmora.Engine.Graphics;
using Kelmora.Foundation;

namespace Kelmora.Input;

/// <summary>Keeps the view still while a condition holds, then lets it catch up with where it would be.</summary>
public sealed class SteadyView(Camera camera, Func<bool> lasts) : ICameraModifier, ICameraModifierPriority
{
    private const float CatchUp = 0.4f;

    private readonly CameraData _held = new(camera);
    private TimedEvent _end;

    /// <summary>The highest priority, because this has to be applied after all other modifiers.</summary>
    public int Priority => int.MaxValue;

    public void Apply(ref CameraData view)
    {
        if (!_end.IsSet && !lasts())
            _end.Set();
        var left = _end.IsSet ? Easing.PowerInOut(1, 0, 2, Scalar.Clamp01(_end.TimeSinceEvent / CatchUp)) : 1;
        if (left <= 0)
        {
            CameraManager.Instance?.RemoveModifier(this);
            return;
        }
        view.Position = Vector3.Lerp(view.Position, _held.Position, left);
        view.Rotation = Quaternion.Slerp(view.Rotation, _held.Rotation, left);
        view.FOV = Scalar.Lerp(view.FOV, _held.FOV, left);
        view.Near = Scalar.Lerp(view.Near, _held.Near, left);
        view.Far = Scalar.Lerp(view.Far, _held.Far, left);
    }
}
