namespace Kelmora.Engine.Animation;

/// <summary>Told by the states it is attached to when an animator comes and goes. It serves all animators at once.</summary>
public interface IMotionListener
{
    void OnStateEnter(Animator animator, int layer);
    void OnStateExit(Animator animator, int layer);
}
