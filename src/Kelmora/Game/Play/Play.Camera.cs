using Kelmora.Input;
using Kelmora.Units;

namespace Kelmora;

public sealed partial class Play
{
    // The camera looks ahead toward an entity's destination by less than this many world units.
    private const float LookAheadDistance = 5;

    /// <summary>Lets the camera follow the squad: its car, or else the first soldier who can walk.</summary>
    public void FollowSquad(bool warp = false)
    {
        if (Squad?.Front is { } front)
            SetCameraFollow(front, warp);
    }

    /// <summary>Lets the camera follow an entity, looking a little ahead to where the entity is going.</summary>
    public void SetCameraFollow(MonoEntity entity, bool warp)
    {
        if (Camera is null)
            return;
        Vector3 local = default, global = default;
        if (entity is ICameraFollow follow)
        {
            local = follow.LookOffsetLocal;
            global = follow.LookOffset;
        }
        else if (entity is IEntityTaskable taskable)
        {
            local = Vector3.UnitY;
            if (taskable.Task is ITaskLocation { EnableCameraOffset: true } task)
            {
                var way = task.Location - entity.Position;
                global = way / (way.Length() / LookAheadDistance + 1);
            }
        }
        if (entity is CameraGame.ICameraBehaviour own)
            Camera.SetCameraBehaviour(own);
        else
            Camera.SetFollowTarget(entity.Transform, local, global, autoCancel: false);
        if (warp)
            Camera.CentreOnPoint();
    }

    /// <summary>Updates how far the camera looks ahead, if it follows this entity.</summary>
    public void UpdateCameraFollow(MonoEntity entity)
    {
        if (Camera is not null && ReferenceEquals(Camera.GetFollowTarget(), entity.Transform))
            SetCameraFollow(entity, warp: false);
    }
}
