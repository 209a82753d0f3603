using Kelmora.Units;

namespace Kelmora;

/// <summary>Is notified when the squad enters or leaves an area.</summary>
public interface IHitPolygon
{
    void RegisterHit(Squad squad, bool enable);
}
