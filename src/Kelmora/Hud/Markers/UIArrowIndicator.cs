using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Arrows to what lies outside the view.</summary>
[StandIn]
public class UIArrowIndicator : UIPlayComponent
{
    /// <summary>One arrow.</summary>
    public class Instance
    {
        public GenericTarget Target { get; init; }
    }

    public virtual Instance CreateTarget(GenericTarget target) => new() { Target = target };
    public virtual void RemoveTarget(Instance? arrow) { }
}
