namespace Kelmora.Rendering;

/// <summary>Can be damaged, and shows by a bar how far.</summary>
public interface IEntityHitPoints
{
    int HitPoints { get; }
    int MaxHitPoints { get; }
}
