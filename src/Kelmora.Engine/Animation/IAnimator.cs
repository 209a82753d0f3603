namespace Kelmora.Engine.Animation;

/// <summary>Moves a model by states in layers that are laid over each other.</summary>
public interface IAnimator
{
    IReadOnlyList<AnimatorParameter> Parameters { get; }
    int LayerCount { get; }
    float GetLayerWeight(int layer);
    void SetLayerWeight(int layer, float weight);
    AnimatorState GetCurrentState(int layer);

    /// <summary>The state that a layer is fading to; empty when it is not changing.</summary>
    AnimatorState GetNextState(int layer);
}
