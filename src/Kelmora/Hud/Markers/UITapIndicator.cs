using Kelmora.Engine.Interface;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>Rings where something was pressed, or shall be.</summary>
[StandIn]
public class UITapIndicator : UIPlayComponent
{
    /// <summary>One marker.</summary>
    public class Instance;

    public virtual Instance AddTarget(GenericTarget target) => new();

    /// <summary>One ring over a part of a page.</summary>
    public virtual Instance ShowPulse(RectTransform element) => new();

    public virtual void RemoveTarget(Instance instance) { }

    /// <summary>It stays where it is, whatever becomes of its target.</summary>
    public virtual void MakeConcrete(Instance instance) { }
}
