namespace Kelmora.Units;

/// <summary>An entity that plays animations by name.</summary>
public interface IEntityAnimatable
{
    bool IsPlayingAnimation(string name);
    void PlayAnimation(string name);
}
