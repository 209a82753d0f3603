namespace Kelmora.Mathematics;

/// <summary>Tells where its items are, so that the instances bound to them can follow.</summary>
public interface IBatchItemSystem
{
    /// <summary>The position of an item in the world; null once the item is gone.</summary>
    Vector3? GetPosition(uint id);
}
