using Kelmora.Engine.Animation;
using Kelmora.Engine.Graphics;
using Kelmora.Rendering;

namespace Kelmora.Zombies;

/// <summary>
/// The look of the zombies of a kind. As a template it is read by the horde and never copied for each zombie; standing
/// in a scene it plays its animations itself.
/// </summary>
public class EZombie : MonoEntity, IEntityTyped
{
    private const float FadeSeconds = 0.1f;

    private static readonly PropertyId FrameIndex = "_FrameIndex";

    [NotAuthored] public int ZombieIndex;

    /// <summary>The index of the kind in the registry.</summary>
    [NotAuthored] public int TemplateId;

    public AnimationBundle? AnimationBundle;
    public Animator? Animator;
    public MeshRenderer? Renderer;
    [NotAuthored] public AnimationState CurrentAnimation;
    public ZombieType? Type;

    private PropertySet? _properties;

    public record struct AnimationState(int AnimationId, float TimeN);

    EntityType? IEntityTyped.Type => Type;

    public ZombieBehaviourFlags Behaviours => Type?.Configuration.Behaviours ?? ZombieBehaviourFlags.None;

    public void Initialise(int templateId) => TemplateId = templateId;

    public void SetIndex(int zindex) => ZombieIndex = zindex;

    /// <param name="present">Whether to show the new frame as well.</param>
    public void UpdateAnimation(bool present)
    {
        if (AnimationBundle is not { BakedAnimation: { } picture } bundle || Renderer is null || bundle.Animations.Length == 0)
            return;
        var animation = bundle.Animations[CurrentAnimation.AnimationId];
        CurrentAnimation.TimeN += Clock.FrameTime / animation.Duration;
        if (!present)
            return;
        if (_properties is null)
            bundle.ApplyTo(_properties = new PropertySet());
        _properties.SetFloat(FrameIndex, animation.GetIndexByFrame(animation.GetFrameByTimeN(CurrentAnimation.TimeN)) / picture.Width);
        Renderer.SetProperties(_properties);
    }

    public bool IsPlayingAnimation(string name) =>
        (Animator is not null && GetLatestState(Animator).Name == name)
        || (AnimationBundle?.GetAnimationId(name) is >= 0 and var id && id == CurrentAnimation.AnimationId);

    public void PlayAnimation(string name)
    {
        Animator?.Play(name);
        PlayBundle(name);
    }

    public void CrossFadeAnimation(string name, float fade = FadeSeconds)
    {
        Animator?.CrossFade(name, fade);
        PlayBundle(name);
    }

    /// <summary>Plays an animation unless it plays already.</summary>
    public void RequireAnimation(string name)
    {
        if (!IsPlayingAnimation(name))
            PlayAnimation(name);
    }

    /// <summary>How far an animation has played, 1 for a whole round; -1 while another one plays.</summary>
    public float GetNormalizedTimeForAnimation(string name)
    {
        if (Animator is not null)
            return GetLatestState(Animator) is var state && state.Name == name ? state.NormalizedTime : -1;
        return IsPlayingAnimation(name) ? CurrentAnimation.TimeN : -1;
    }

    private void PlayBundle(string name)
    {
        if (AnimationBundle is not null)
            CurrentAnimation = new AnimationState(Math.Max(AnimationBundle.GetAnimationId(name), 0), 0);
    }

    private static AnimatorState GetLatestState(Animator animator) =>
        animator.GetNextState(0) is { NameHash: not 0 } next ? next : animator.GetCurrentState(0);
}
