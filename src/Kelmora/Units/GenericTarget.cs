namespace Kelmora.Units;

/// <summary>Names something that can be aimed at: an entity, or one thing of many that a component knows.</summary>
[StandIn]
public readonly record struct GenericTarget(Component? Component, object? Context = null, int Id = 0)
{
    public static GenericTarget FromComponent(Component component) => new(component);

    public static implicit operator GenericTarget(Component? component) => new(component);

    public Vector3? TryGetWorldPosition(int index = -1) => Component.IsAlive() ? Component.Transform.Position : null;

    /// <summary>Zero when there is none.</summary>
    public Vector3 GetWorldPosition(int index = -1) => TryGetWorldPosition(index) ?? default;
}
