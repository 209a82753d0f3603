namespace Kelmora.Units;

/// <summary>Plays animations by name.</summary>
public interface IEntityAnimatable
{
    bool IsPlayingAnimation(string name);
    void PlayAnimation(string name);
}
