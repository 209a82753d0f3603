namespace Kelmora.Terrain;

/// <summary>
/// Makes a terrain out of the edits below its object: starts from the ground that the terrain has by itself, and applies the
/// edits in the order of the tree. When an edit changes, the land is made anew.
/// </summary>
public sealed partial class HTEApplier : Component
{
    public HTerrainSystem? Terrain;

    /// <summary>True to let edits that do not touch each other run at the same time.</summary>
    public bool AllowConcurrentEvaluation = true;

    /// <summary>True to make only the land around changed edits anew.</summary>
    public bool AllowPartialEvaluation;

    public ConfigurationData Configuration = new(-5, 100);

    private readonly List<HTE_ComponentBase> _components = [];

    /// <summary>The area that each edit declared the last time, by instance id.</summary>
    private readonly Dictionary<int, Rect> _componentRanges = [];
    private readonly HashSet<int> _dirtyComponents = [];

    /// <summary>The names of the kinds of ground by which the cells were painted.</summary>
    private FixedText32[] _typeNames = [];

    /// <summary>Adds or removes an edit. One that is added twice is applied twice.</summary>
    public void RegisterComponent(HTE_ComponentBase component, bool enable)
    {
        if (enable)
            _components.Add(component);
        else
            _components.Remove(component);
    }

    /// <summary>Notes that an edit has changed and applies it, once the game runs. Null means that everything has changed.</summary>
    public void MarkDirty(HTE_ComponentBase? component)
    {
        // Edits that are there from the start are part of the stored terrain already.
        if (Clock.FrameCount <= 1)
        {
            component?.ClearDirty();
            return;
        }

        if (component is null)
            _dirtyComponents.Clear();
        else
            _dirtyComponents.Add(component.InstanceId);

        if (Terrain is { IsLoaded: true })
            ApplyEffectors();
    }

    /// <summary>Limits to the height of the land, in metres.</summary>
    public record struct ConfigurationData(float MinHeight, float MaxHeight);
}
