using Kelmora.Foundation;
using Kelmora.Terrain;

namespace Kelmora.Input;

/// <summary>A play camera whose middle stays on ground where units can walk.</summary>
public sealed class CameraGameLimitedMove : CameraGame
{
    private const float StartRange = 10;

    /// <summary>The object at which the middle of the view starts.</summary>
    public Transform? FocusItem;

    /// <summary>The id of the kind of unit whose walkable ground limits the view.</summary>
    public int NavAgentId;

    private Vector3? _focusLocation;

    public override void WarpToLocation(Vector3 position)
    {
        base.WarpToLocation(position);
        _focusLocation = null;
    }

    public override void MoveCameraImpulse(Vector2 movement)
    {
        if (Play?.World?.Navigation is not { } navigation)
            return;
        var agent = NavAgent.ById(NavAgentId);
        if (_focusLocation is null)
        {
            if (!FocusItem.IsAlive() || !navigation.Sample(FocusItem.Position, StartRange, agent, out var start))
                return;
            _focusLocation = start;
        }
        var focus = navigation.Move(_focusLocation.Value, _focusLocation.Value + new Vector3(movement.X, 0, movement.Y), agent);
        _focusLocation = focus;
        base.MoveCameraImpulse(GetDeltaToCentre(focus).XZ());
    }
}
