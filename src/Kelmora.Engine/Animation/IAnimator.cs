namespace Kelmora.Engine.Animation;

/// <summary>Moves a model by states in layers that are laid over each other.</summary>
public interface IAnimator
{
    IReadOnlyList<AnimatorParameter> Parameters { get; }
    int LayerCount { get; }
    float GetLayerWeight(int layer);
    void SetLayerWeight(int layer, float weight);
    AnimatorState GetCurrentState(int layer);

    /// <summary>The state a layer is changing to; none while it is not changing.</summary>
    AnimatorState GetNextState(int layer);
}
