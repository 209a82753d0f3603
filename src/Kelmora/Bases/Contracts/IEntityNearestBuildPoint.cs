namespace Kelmora.Bases;

/// <summary>An entity that knows the nearest place to build it from, as a long fence does.</summary>
public interface IEntityNearestBuildPoint
{
    Vector3 GetNearestBuildPoint(Vector3 from);
}
