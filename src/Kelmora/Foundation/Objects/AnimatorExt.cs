using Kelmora.Engine.Animation;

namespace Kelmora.Foundation;

public static class AnimatorExt
{
    public static int GetParameterHash(this IAnimator animator, string name) => animator.Parameters.GetParameterHash(name);

    /// <summary>The hash of the parameter with this name, or 0 when there is none.</summary>
    public static int GetParameterHash(this IReadOnlyList<AnimatorParameter> parameters, string name)
    {
        for (var i = 0; i < parameters.Count; i++)
            if (parameters[i].Name == name)
                return parameters[i].NameHash;
        return 0;
    }

    /// <summary>The state to which the layer is changing, or else its current state.</summary>
    public static AnimatorState GetLatestStateInfo(this IAnimator animator, int layer) =>
        animator.GetNextState(layer) is { NameHash: not 0 } next ? next : animator.GetCurrentState(layer);

    /// <summary>
    /// The normalised time of the first state with this tag, searched on all layers; -1 when there is none.
    /// </summary>
    public static float GetNormalizedTimeForTag(this IAnimator animator, string tag) =>
        GetNormalizedTime(animator, tag, static (state, tag) => state.Tag == tag);

    public static float GetNormalizedTimeForName(this IAnimator animator, string name) =>
        GetNormalizedTime(animator, name, static (state, name) => state.Name == name);

    /// <summary>Moves the weight of a layer toward a value, by <paramref name="rate"/> per second.</summary>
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
