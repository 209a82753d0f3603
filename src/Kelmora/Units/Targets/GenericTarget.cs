using Kelmora.Hud;
using Kelmora.Zombies;

namespace Kelmora.Units;

/// <summary>
/// Names anything that can be aimed at: an entity or a bare transform, one zombie or several, the zombies of a spawner, a
/// stick, the end of a ribbon. The class of the component tells which of these it is.
/// </summary>
public readonly partial struct GenericTarget(EngineObject? component, object? context = null, uint id = 0) : IEquatable<GenericTarget>
{
    public static readonly GenericTarget None = default;

    private readonly EngineObject? _component = component;

    /// <summary>The object that is aimed at, or to which the target belongs; null once it is destroyed.</summary>
    public EngineObject? Component => _component.IsAlive() ? _component : null;

    /// <summary>What some kinds of target need in addition: a list of zombie ids, a spawner's points, a ribbon.</summary>
    public object? Context { get; } = context;

    /// <summary>The zombie's id, or a packed place.</summary>
    public uint Id { get; } = id;

    public bool IsValid => _component.IsAlive();

    public static GenericTarget FromComponent(EngineObject? component) => new(component);

    public static GenericTarget FromZombieId(ZSystem zombies, uint zombieId) =>
        zombieId == ZSystem.InvalidZombieId ? None : new(zombies, null, zombieId);

    /// <summary>A target for several zombies. The list is not copied.</summary>
    public static GenericTarget FromZombieId(ZSystem zombies, IReadOnlyList<uint> zombieIds) => new(zombies, zombieIds);

    /// <summary>A target wherever the stick points.</summary>
    public static GenericTarget FromAim(UIJoystick stick) => new(stick);

    public static implicit operator GenericTarget(EngineObject? component) => new(component);

    public static bool operator ==(GenericTarget a, GenericTarget b) => a.Equals(b) && ReferenceEquals(a.Context, b.Context);
    public static bool operator !=(GenericTarget a, GenericTarget b) => !(a == b);

    /// <summary>Ignores the context, so that lists and maps of targets hold each component and id once.</summary>
    public bool Equals(GenericTarget other) => ReferenceEquals(Component, other.Component) && Id == other.Id;

    public override bool Equals(object? obj) => obj is GenericTarget other && this == other;

    public override int GetHashCode() => unchecked((int)((uint)(Component?.InstanceId ?? 0) + Id));

    public override string ToString() => $"{Component}:{Id}";
}
