namespace Kelmora.Engine.Animation;

/// <summary>A component beside an animator or a clip player that is told when a clip comes to one of its marks.</summary>
public interface IAnimationEvents
{
    void OnAnimationEvent(string name, int value);
}
