using Kelmora.Engine.Animation;

namespace Kelmora.Foundation;

public static class AnimatorExt
{
    public static int GetParameterHash(this IAnimator animator, string name) => animator.Parameters.GetParameterHash(name);

    /// <summary>0 when there is no such parameter.</summary>
    public static int GetParameterHash(this IReadOnlyList<AnimatorParameter> parameters, string name)
    {
        for (var i = 0; i < parameters.Count; i++)
            if (parameters[i].Name == name)
                return parameters[i].NameHash;
        return 0;
    }

    /// <summary>The state a layer changes to, or the one it is in.</summary>
    public static AnimatorState GetLatestStateInfo(this IAnimator animator, int layer) =>
        animator.GetNextState(layer) is { NameHash: not 0 } next ? next : animator.GetCurrentState(layer);

    /// <summary>How far the first state with the tag has come, over all layers; -1 when there is none.</summary>
    public static float GetNormalizedTimeForTag(this IAnimator animator, string tag) =>
        GetNormalizedTime(animator, tag, static (state, tag) => state.Tag == tag);

    public static float GetNormalizedTimeForName(this IAnimator animator, string name) =>
        GetNormalizedTime(animator, name, static (state, name) => state.Name == name);

    /// <summary>Brings a layer's weight nearer, by the rate a second.</summary>
    public static void EaseLayerWeight(this IAnimator animator, int layerId, float weight, float rate = 5) =>
        animator.SetLayerWeight(
            layerId, Scalar.MoveTowards(animator.GetLayerWeight(layerId), weight, Clock.FrameTime * rate));

    private static float GetNormalizedTime(IAnimator animator, string text, Func<AnimatorState, string, bool> matches)
    {
        for (var layer = 0; layer < animator.LayerCount; layer++)
        {
            if (animator.GetNextState(layer) is { NameHash: not 0 } next && matches(next, text))
                return next.NormalizedTime;
            if (animator.GetCurrentState(layer) is var current && matches(current, text))
                return current.NormalizedTime;
        }

        return -1;
    }
}
