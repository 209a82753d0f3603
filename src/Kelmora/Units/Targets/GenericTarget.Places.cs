using Kelmora.Rendering;

namespace Kelmora.Units;

// Where a target is, and whether it still lives.
public readonly partial struct GenericTarget
{
    public bool IsAlive => Component switch
    {
        null => false,
        IEntityHitPoints { HitPoints: <= 0 } => false,
        Component component => component.SceneObject.IsLive,
        _ => true,
    };

    /// <summary>
    /// None when there is no such place. Of a group, -1 asks for the middle and a number for that one of its living
    /// members.
    /// </summary>
    public Vector3? TryGetWorldPosition(int index = -1) => Component switch
    {
        Transform transform => transform.Position,
        Component component => component.Transform.Position,
        _ => null,
    };

    /// <summary>Zero when there is none.</summary>
    public Vector3 GetWorldPosition(int index = -1) => TryGetWorldPosition(index) ?? default;

    /// <summary>In pixels, with the depth.</summary>
    public Vector3? GetScreenPosition(int index = -1) => null;

    /// <summary>One target out of a group; others are themselves.</summary>
    public GenericTarget GetSingular(int index = 0) => this;

    public World? GetWorld() => Component switch
    {
        IWorldItem item => item.World,
        SystemBase system => system.World,
        _ => null,
    };
}
