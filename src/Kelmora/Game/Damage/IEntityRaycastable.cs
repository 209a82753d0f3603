namespace Kelmora;

/// <summary>An entity that can tell whether a shot hits it.</summary>
public interface IEntityRaycastable
{
    /// <summary>The distance along the ray at which the entity is hit; negative for a miss.</summary>
    float HitTest(Ray ray, float distance);
}
