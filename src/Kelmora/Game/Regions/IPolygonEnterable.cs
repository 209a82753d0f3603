using Kelmora.Mathematics;

namespace Kelmora;

/// <summary>An area that stores whether the squad is inside.</summary>
public interface IPolygonEnterable : IPolygon2D
{
    bool IsEntered { get; set; }
}
