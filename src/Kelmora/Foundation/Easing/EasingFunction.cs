namespace Kelmora.Foundation;

/// <summary>An easing curve that several authored objects can share. This base class is linear.</summary>
public class EasingFunction : Asset
{
    public virtual float Evaluate(float lerp) => Scalar.Clamp01(lerp);

    /// <summary>The share of the remaining way to the target that a value has to cover in this frame.</summary>
    public float EvalulateStateful(float time, float dt, float duration) =>
        Easing.MakeStateful(Evaluate((time - dt) / duration), Evaluate(time / duration));
}
