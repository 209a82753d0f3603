namespace Kelmora.Zombies;

/// <summary>What the horde sounds like.</summary>
[StandIn]
public class ZSoundSystem : SystemBase, ISystemPresetable
{
    public virtual void Present(in WorldTime time) { }
}
