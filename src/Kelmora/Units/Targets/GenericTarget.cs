using Kelmora.Hud;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>
/// Names whatever can be aimed at: an entity or a bare transform, one zombie or several, the zombies of a spawner, a
/// stick, the end of a ribbon. What it is shows in the class of its component.
/// </summary>
public readonly partial struct GenericTarget(EngineObject? component, object? context = null, uint id = 0) : IEquatable<GenericTarget>
{
    public static readonly GenericTarget None = default;

    private readonly EngineObject? _component = component;

    /// <summary>None once it is destroyed.</summary>
    public EngineObject? Component => _component.IsAlive() ? _component : null;

    /// <summary>What some kinds need besides: a list of zombie ids, a spawner's points, a ribbon.</summary>
    public object? Context { get; } = context;

    /// <summary>The zombie's id, or a packed place.</summary>
    public uint Id { get; } = id;

    public bool IsValid => _component.IsAlive();

    public static GenericTarget FromComponent(EngineObject? component) => new(component);

    public static GenericTarget FromZombieId(ZSystem zombies, uint zombieId) =>
        zombieId == ZSystem.InvalidZombieId ? None : new(zombies, null, zombieId);

    /// <summary>Shares the list.</summary>
    public static GenericTarget FromZombieId(ZSystem zombies, IReadOnlyList<uint> zombieIds) => new(zombies, zombieIds);

    /// <summary>Wherever the stick points.</summary>
    public static GenericTarget FromAim(UIJoystick stick) => new(stick);

    public static implicit operator GenericTarget(EngineObject? component) => new(component);

    public static bool operator ==(GenericTarget a, GenericTarget b) => a.Equals(b) && ReferenceEquals(a.Context, b.Context);
    public static bool operator !=(GenericTarget a, GenericTarget b) => !(a == b);

    /// <summary>Leaves out the context: lists and maps of targets hold one component and id once.</summary>
    public bool Equals(GenericTarget other) => ReferenceEquals(Component, other.Component) && Id == other.Id;

    public override bool Equals(object? obj) => obj is GenericTarget other && this == other;

    public override int GetHashCode() => unchecked((int)((uint)(Component?.InstanceId ?? 0) + Id));

    public override string ToString() => $"{Component}:{Id}";
}
