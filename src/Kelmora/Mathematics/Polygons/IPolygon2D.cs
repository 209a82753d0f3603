namespace Kelmora.Mathematics;

/// <summary>An area of the map that knows how far away a position is.</summary>
public interface IPolygon2D
{
    /// <summary>Squared distance from a world position: above zero outside, at most zero inside.</summary>
    float GetSignedDistanceSquaredTo(Vector3 wpos);
}
