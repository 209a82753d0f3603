using Kelmora.Engine.Interface;
using Kelmora.Store;

namespace Kelmora.Hud;

/// <summary>Icons that fly from where something was earned to its counter.</summary>
[StandIn]
public class ResourceZoomer : Component
{
    /// <summary>The look of what flies.</summary>
    public class ResourceZoomerType
    {
        public Sprite? Sprite;
    }

    /// <summary>A place on something that may move.</summary>
    public struct TransformOffset
    {
        public Transform? Transform;
        public Vector3 Offset;
    }

    /// <summary>Some icons that fly together.</summary>
    public struct Instance
    {
        public ResourceZoomerType? Type;
        public TransformOffset Source;
        public TransformOffset Destination;
        public float Spread;
    }

    /// <summary>Lets them fly; false when they have nowhere to go.</summary>
    public virtual bool AddInstance(ref Instance burst) => false;

    /// <summary>Gives the seconds until the last one arrives, and over which the counter rises.</summary>
    public virtual (float Delay, float Duration) DisplayDeliver(ResourceSet income, Transform? source, float delay) => (delay, 0);
}
