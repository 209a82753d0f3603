namespace Kelmora.Bases;

/// <summary>Knows where to stand to build it, as a long fence does.</summary>
public interface IEntityNearestBuildPoint
{
    Vector3 GetNearestBuildPoint(Vector3 from);
}
