namespace Kelmora.Terrain;

/// <summary>
/// Makes a terrain out of the edits below its object: starts from the ground that the terrain has by itself, and applies
/// them in the order of the tree. A change of one edit makes the land anew.
/// </summary>
public sealed partial class HTEApplier : Component
{
    public HTerrainSystem? Terrain;

    /// <summary>Lets edits that do not touch run at the same time.</summary>
    public bool AllowConcurrentEvaluation = true;

    /// <summary>Makes only the land around changed edits anew.</summary>
    public bool AllowPartialEvaluation;

    public ConfigurationData Configuration = new(-5, 100);

    private readonly List<HTE_ComponentBase> _components = [];

    /// <summary>The area that each edit declared the last time, by instance id.</summary>
    private readonly Dictionary<int, Rect> _componentRanges = [];
    private readonly HashSet<int> _dirtyComponents = [];

    /// <summary>The names of the kinds of ground by which the cells were painted.</summary>
    private FixedText32[] _typeNames = [];

    /// <summary>An edit that is registered twice is applied twice.</summary>
    public void RegisterComponent(HTE_ComponentBase component, bool enable)
    {
        if (enable)
            _components.Add(component);
        else
            _components.Remove(component);
    }

    /// <summary>Takes note of a change and applies it, once the game runs; without an edit, everything counts as changed.</summary>
    public void MarkDirty(HTE_ComponentBase? component)
    {
        // What is there from the start is part of the stored terrain already.
        if (Clock.FrameCount <= 1)
        {
            component?.ClearDirty();
            return;
        }

        if (component == null)
            _dirtyComponents.Clear();
        else
            _dirtyComponents.Add(component.InstanceId);

        if (Terrain is { IsLoaded: true })
            ApplyEffectors();
    }

    /// <summary>Limits to the height of the land, in world units.</summary>
    public record struct ConfigurationData(float MinHeight, float MaxHeight);
}
