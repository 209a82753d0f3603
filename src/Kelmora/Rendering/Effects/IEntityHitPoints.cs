namespace Kelmora.Rendering;

/// <summary>An entity that can be damaged, and shows its health by a bar.</summary>
public interface IEntityHitPoints
{
    int HitPoints { get; }
    int MaxHitPoints { get; }
}
