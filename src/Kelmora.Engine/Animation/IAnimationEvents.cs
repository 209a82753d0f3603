namespace Kelmora.Engine.Animation;

/// <summary>
/// Implemented by a component beside an animator or clip player, to be told when a clip reaches one of its marks.
/// </summary>
public interface IAnimationEvents
{
    void OnAnimationEvent(string name, int value);
}
