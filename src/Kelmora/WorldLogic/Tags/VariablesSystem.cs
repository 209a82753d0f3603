namespace Kelmora.WorldLogic;

/// <summary>Keeps tags of things, by which scripts and conditions find them.</summary>
[StandIn]
public class VariablesSystem : Component
{
    /// <summary>Adds tags to a component or takes them away, and forgets who has none left.</summary>
    public virtual void RegisterTags(Component component, string[] tags, bool enable, bool deregisterIfEmpty) { }

    /// <summary>Adds whatever has the filter's tags.</summary>
    public virtual void FindComponents(VariablesFilter filter, List<Component> components) { }
}
