namespace Kelmora.Engine.Animation;

/// <summary>
/// Told when an animator enters or leaves a state that this listener is attached to. One listener serves all animators
/// of the controller.
/// </summary>
public interface IMotionListener
{
    void OnStateEnter(Animator animator, int layer);
    void OnStateExit(Animator animator, int layer);
}
