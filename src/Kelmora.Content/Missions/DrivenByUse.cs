using Kelmora.Missions;
using Kelmora.Rendering;

namespace Kelmora.Content.Missions;

/// <summary>Turns a wheel at full speed while all of these things are switched on.</summary>
internal sealed class DrivenByUse(SpinOnAxis wheel, float speed, ActivatableEntity[] things) : IActivatableListener
{
    private readonly float _idleSpeed = wheel.Speed;

    public void NotifyActivated(IActivatable activatable) { }

    public void NotifyActivatedChanged(IActivatable activatable, bool activated) =>
        wheel.Speed = Array.TrueForAll(things, static thing => thing.IsActivated) ? speed : _idleSpeed;
}
