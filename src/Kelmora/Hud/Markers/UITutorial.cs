using Kelmora.Foundation;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>A finger that shows what to press.</summary>
[StandIn]
public class UITutorial : UIPlayComponent
{
    public enum CancelEvents { None, IssueCommand }

    public enum Behaviours { None, MoveTo, Drag }

    /// <summary>One thing to show.</summary>
    public sealed class Instance
    {
        public CancelEvents Cancel;
        public Behaviours Behaviour;
        public GenericTarget[] Targets = [];
        public TimedEvent lastUpdate;
    }

    public virtual void AddRemoveInstance(Instance instance, bool enable) { }
}
