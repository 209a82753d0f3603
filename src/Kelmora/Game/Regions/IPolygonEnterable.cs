using Kelmora.Mathematics;

namespace Kelmora;

/// <summary>An area that knows whether the squad is in it.</summary>
public interface IPolygonEnterable : IPolygon2D
{
    bool IsEntered { get; set; }
}
