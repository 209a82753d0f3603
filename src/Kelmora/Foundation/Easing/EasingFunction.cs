namespace Kelmora.Foundation;

/// <summary>A named curve that authored things share; this one is a straight line.</summary>
public class EasingFunction : Asset
{
    public virtual float Evaluate(float lerp) => Scalar.Clamp01(lerp);

    /// <summary>The share of the remaining way to cover in this frame.</summary>
    public float EvalulateStateful(float time, float dt, float duration) =>
        Easing.MakeStateful(Evaluate((time - dt) / duration), Evaluate(time / duration));
}
