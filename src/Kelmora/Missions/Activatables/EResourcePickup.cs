using Kelmora.Store;

namespace Kelmora.Missions;

/// <summary>Money that lies on the ground, for who walks over it.</summary>
[StandIn]
public class EResourcePickup : ActivatableEntity, ICollectable
{
    public ResourceSet Resource;

    public virtual void PerformPickup(MonoEntity source)
    {
        if (IsActivated)
            return;
        SetActivated(true);
        Play?.Deliver(Resource, isPurchase: true);
        SceneObject.Active = false;
    }

    public override void RegisterSelf(bool enable)
    {
        if (!enable)
            World?.EntityMap?.Register(this, Position, false);
        base.RegisterSelf(enable);
        if (enable)
            World?.EntityMap?.Register(this, Position, true);
    }
}
