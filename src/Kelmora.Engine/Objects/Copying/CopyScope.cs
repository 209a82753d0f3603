namespace Kelmora.Engine;

/// <summary>
/// The state of copying one tree. First every object and component gets its copy, then the authored fields are copied,
/// so that each reference to something in the tree can be led to its copy.
/// </summary>
internal sealed class CopyScope
{
    private static readonly Stack<CopyScope> Spare = new();

    private readonly List<(EngineObject Source, EngineObject Copy)> _pairs = [];
    private readonly Dictionary<object, object> _data = new(ReferenceEqualityComparer.Instance);

    /// <summary>Copies a tree. Also returns the copy of one component in it, when one is given.</summary>
    public static (SceneObject Copy, Component? Component) CopyTree(SceneObject source, Component? component = null)
    {
        var scope = Spare.TryPop(out var spare) ? spare : new CopyScope();
        // Constructors run here and may copy trees themselves, so no CopyTwin is set before all of them are done.
        var copy = scope.Build(source, null);
        try
        {
            scope.TakeOverFields();
            return (copy, (Component?)component?.CopyTwin);
        }
        finally
        {
            scope.End();
        }
    }

    /// <summary>The copy of an object in the copied tree; an object outside of the tree is returned as it is.</summary>
    public static EngineObject? TwinOf(EngineObject? thing) => thing?.CopyTwin ?? thing;

    /// <summary>
    /// Remembers the copy of some data, so that all references to that data, also from within itself, lead to the same
    /// copy.
    /// </summary>
    public T Know<T>(object source, T copy) where T : class
    {
        _data[source] = copy;
        return copy;
    }

    /// <summary>The copy of data that was already copied in this scope, or null.</summary>
    public object? Find(object source) => _data.GetValueOrDefault(source);

    private SceneObject Build(SceneObject source, Transform? parent)
    {
        var transform = source.Transform.GetType() == typeof(Transform) ? new Transform() : FieldCode.Constructor<Transform>(source.Transform.GetType())();
        var copy = new SceneObject(source.Name, null, transform) { Active = source.Active, Layer = source.Layer };
        if (parent is not null)
            transform.SetParent(parent);
        transform.CopyPlacement(source.Transform);
        _pairs.Add((source, copy));
        _pairs.Add((source.Transform, transform));
        foreach (var component in source.ComponentList)
        {
            if (component.IsDestroyed)
                continue;
            var twin = component.Type.Construct();
            if (Template.IsStrict && !component.IsCreated)
                component.Type.CheckProperties(component, twin);
            twin.CopySwitch(component);
            copy.Add(twin);
            _pairs.Add((component, twin));
        }
        foreach (var child in source.Transform)
            if (!child.SceneObject.IsDestroyed)
                Build(child.SceneObject, transform);
        return copy;
    }

    private void TakeOverFields()
    {
        foreach (var (source, copy) in _pairs)
            source.CopyTwin = copy;
        foreach (var (source, copy) in _pairs)
            if (source is Component component)
                component.Type.TakeOverFields(component, (Component)copy, this);
    }

    private void End()
    {
        foreach (var (source, _) in _pairs)
            source.CopyTwin = null;
        _pairs.Clear();
        if (_data.Count > 0)
            _data.Clear();
        Spare.Push(this);
    }
}
