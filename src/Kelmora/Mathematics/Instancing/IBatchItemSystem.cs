namespace Kelmora.Mathematics;

/// <summary>Moves the instances bound to its items.</summary>
public interface IBatchItemSystem
{
    /// <summary>None once the item is gone.</summary>
    Vector3? GetPosition(uint id);
}
