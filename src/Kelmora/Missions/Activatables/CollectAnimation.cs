using Kelmora.Foundation;

namespace Kelmora.Missions;

/// <summary>How a pickup disappears: its parts shrink away, one after another.</summary>
internal static class CollectAnimation
{
    private const float Stagger = 0.1f;
    private const float AlmostGone = 0.99f;

    private static readonly Easing.EStateful<Easing.EPower> Shrink = Easing.StatefulPowerIn(0.2f);

    /// <summary>Shrinks the parts by this frame's share. True when nothing is left of them.</summary>
    public static bool Step(Transform pile, float time)
    {
        var isGone = true;
        for (var i = 0; i < pile.ChildCount; i++)
        {
            var share = Shrink.Evaluate(time - Stagger * i, Clock.FrameTime);
            pile[i].LocalScale = Vector3.Lerp(pile[i].LocalScale, default, Scalar.Clamp01(share));
            isGone &= share >= AlmostGone;
        }
        return isGone;
    }
}
