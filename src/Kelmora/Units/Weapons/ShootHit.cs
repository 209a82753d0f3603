namespace Kelmora.Units;

/// <summary>What a shot hit, and where.</summary>
/// <param name="Distance">The distance along the ray, in metres; negative for no hit.</param>
/// <param name="Repeat">How many hits this stands for.</param>
public readonly record struct ShootHit(GenericTarget Target, Vector3 Position, float Distance, int Repeat)
{
    public static readonly ShootHit None = new(default, default, -1, 0);

    public ShootHit(GenericTarget target) : this(target, default, 0, 1) { }

    public bool IsValid => Distance >= 0;

    public ShootHit OverwriteTarget(GenericTarget target) => this with { Target = target };
}
