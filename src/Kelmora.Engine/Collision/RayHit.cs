namespace Kelmora.Engine.Collision;

/// <summary>A collider that a ray hit, with the distance and the point of the hit.</summary>
public readonly record struct RayHit(Collider Collider, float Distance, Vector3 Point);
