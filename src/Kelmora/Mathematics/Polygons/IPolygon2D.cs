namespace Kelmora.Mathematics;

/// <summary>An area of the map that can measure its distance to a position.</summary>
public interface IPolygon2D
{
    /// <summary>The squared distance to a world position: above zero outside, at most zero inside.</summary>
    float GetSignedDistanceSquaredTo(Vector3 wpos);
}
