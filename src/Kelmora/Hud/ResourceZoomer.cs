using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Icons that fly from where something was earned to its counter.</summary>
[StandIn]
public class ResourceZoomer : Component
{
    /// <summary>Gives the seconds until the last one arrives, and over which the counter rises.</summary>
    public virtual (float Delay, float Duration) DisplayDeliver(ResourceSet income, Transform? source, float delay) => (delay, 0);
}
