using Kelmora.Engine.Animation;

namespace Kelmora.Rendering;

/// <summary>Put on a state of an animator: wants a thing of the <see cref="AnimatorStateEnable"/> while the state lasts.</summary>
public sealed class AnimatorBehaviourEnableGO(string name) : IMotionListener
{
    public void OnStateEnter(Animator animator, int layer) => animator.Get<AnimatorStateEnable>()?.SetEnabled(name, true);
    public void OnStateExit(Animator animator, int layer) => animator.Get<AnimatorStateEnable>()?.SetEnabled(name, false);
}
