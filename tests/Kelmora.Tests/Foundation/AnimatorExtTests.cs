/*
 * Checks the extension methods on IAnimator that look up states and parameters and that fade layer
 * weights. The nested Animator is a hand-filled implementation: a state lookup reads its array of
 * current and next states, and one Weight serves whatever layer is asked for.
 */
using Kelmora.Engine.Animation;
using Kelmora.Foundation;

namespace Kelmora.Tests.Foundation;

public sealed class AnimatorExtTests : TestWorld
{
    [Fact]
    public void States_are_found_over_all_layers_the_coming_one_first()
    {
        // Layer 0 rests, its default next state meaning that none is coming; layer 1 is passing
        // from "Lower" to "Raise". Both of these carry the tag "Moving", so the result shows which
        // was looked at first.
        var animator = new Animator
        {
            Layers =
            [
                (new("Idle", 1, "Rest", 0.1f), default),
                (new("Lower", 2, "Moving", 0.2f), new("Raise", 3, "Moving", 0.3f)),
            ],
        };
        Assert.Equal(0.3f, animator.GetNormalizedTimeForTag("Moving"));
        Assert.Equal(0.2f, animator.GetNormalizedTimeForName("Lower"));
        // An unknown tag gives -1, which no running state can be confused with here.
        Assert.Equal(-1, animator.GetNormalizedTimeForTag("Raised"));
        Assert.Equal(("Idle", "Raise"), (animator.GetLatestStateInfo(0).Name, animator.GetLatestStateInfo(1).Name));
        // Parameter names are case-sensitive, and an unknown one has the hash 0.
        Assert.Equal((7, 0), (animator.GetParameterHash("Speed"), animator.GetParameterHash("speed")));
    }

    [Fact]
    public void Layers_fade_at_their_rate()
    {
        var animator = new Animator();
        // Easing reads the length of the last frame, so a step must come first. In 0.1 seconds the
        // weight gains 0.5, a default rate of 5 per second; rate 1 later takes off only 0.1.
        Step(1, 0.1);
        animator.EaseLayerWeight(0, 1);
        Assert.Equal(0.5f, animator.Weight, 5);
        animator.EaseLayerWeight(0, 1);
        Assert.Equal(1, animator.Weight);
        animator.EaseLayerWeight(0, 0, rate: 1);
        Assert.Equal(0.9f, animator.Weight, 5);
    }

    private sealed class Animator : IAnimator
    {
        public (AnimatorState Current, AnimatorState Next)[] Layers = [];
        public float Weight;

        public IReadOnlyList<AnimatorParameter> Parameters { get; } = [new("Speed", 7)];
        public int LayerCount => Layers.Length;
        public float GetLayerWeight(int layer) => Weight;
        public void SetLayerWeight(int layer, float weight) => Weight = weight;
        public AnimatorState GetCurrentState(int layer) => Layers[layer].Current;
        public AnimatorState GetNextState(int layer) => Layers[layer].Next;
    }
}
