namespace Kelmora;

/// <summary>Knows its own shape for shots.</summary>
public interface IEntityRaycastable
{
    /// <summary>The distance along the ray; negative for a miss.</summary>
    float HitTest(Ray ray, float distance);
}
