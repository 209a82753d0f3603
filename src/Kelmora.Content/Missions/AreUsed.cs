using Kelmora.Missions;

namespace Kelmora.Content.Missions;

/// <summary>Combines several things. It is activated once all of them were used.</summary>
internal sealed class AreUsed(ActivatableEntity[] things) : ActivatableEntity
{
    public override bool IsActivated => base.IsActivated || Array.TrueForAll(things, static thing => thing.IsActivated);

    public override void RegisterListener(IActivatableListener listener, bool enable)
    {
        base.RegisterListener(listener, enable);
        foreach (var thing in things)
            thing.RegisterListener(listener, enable);
    }
}
