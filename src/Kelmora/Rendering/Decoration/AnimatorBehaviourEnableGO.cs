using Kelmora.Engine.Animation;

namespace Kelmora.Rendering;

/// <summary>
/// A listener for a state of an animator. While the state lasts, it switches on an object of the <see
/// cref="AnimatorStateEnable"/>.
/// </summary>
public sealed class AnimatorBehaviourEnableGO(string name) : IMotionListener
{
    public void OnStateEnter(Animator animator, int layer) => animator.Get<AnimatorStateEnable>()?.SetEnabled(name, true);
    public void OnStateExit(Animator animator, int layer) => animator.Get<AnimatorStateEnable>()?.SetEnabled(name, false);
}
