namespace Kelmora.Foundation;

/// <summary>An easing curve that was drawn by hand.</summary>
public sealed class EasingCustom : EasingFunction
{
    public Curve Curve = Curve.Line(0, 0, 1, 1);

    public override float Evaluate(float lerp) => Curve.Evaluate(lerp);
}
