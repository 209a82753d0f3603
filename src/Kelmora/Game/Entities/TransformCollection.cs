using Kelmora.Mathematics;

namespace Kelmora;

/// <summary>Points that were placed relative to an object, for example where things appear or are dropped.</summary>
public class TransformCollection : Component, IBatchItemSystem
{
    public TransformData[] Transforms = [];

    /// <summary>The position and rotation of a point, relative to the collection's object.</summary>
    public record struct TransformData(Vector3 LocalPosition, Quaternion LocalRotation);

    public int Count => Transforms.Length;

    public Vector3 GetWorldPosition(int index) => Transform.PointToWorld(Transforms[index].LocalPosition);

    public Quaternion GetWorldRotation(int index) => Transform.Rotation * Transforms[index].LocalRotation;

    public void ApplyToTransform(int index, Transform transform)
    {
        transform.Position = GetWorldPosition(index);
        transform.Rotation = GetWorldRotation(index);
    }

    Vector3? IBatchItemSystem.GetPosition(uint id) => GetWorldPosition((int)id);
}
