namespace Kelmora.Rendering;

/// <summary>
/// Red numbers that float up from targets that are hit. The damage of one target within half a second is shown as one number,
/// because a beam hits in every frame.
/// </summary>
public sealed class DamageNumbers
{
    private const float Together = 0.5f;

    private static readonly Color Colour = new(1, 0, 0);

    private readonly List<Shown> _shown = [];
    private (EngineObject? Target, DamageEvent Damage, int Frame) _last;

    private record struct Shown(EngineObject? Target, NumberDisplay Number, float Begun, int Sum);

    public void Show(NumberDisplayPool pool, EngineObject? target, in DamageEvent damage)
    {
        // The same damage is reported twice, by the attacker and by the target.
        if (_last == (target, damage, Clock.FrameCount))
            return;
        _last = (target, damage, Clock.FrameCount);
        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            var shown = _shown[i];
            if (Clock.Time - shown.Begun >= Together || !shown.Number.IsAlive())
            {
                _shown.RemoveAt(i);
            }
            else if (target is not null && ReferenceEquals(target, shown.Target))
            {
                _shown[i] = shown with { Sum = shown.Sum + damage.Damage };
                shown.Number.SetValue(-_shown[i].Sum, NumberDisplay.IntegerFormat);
                return;
            }
        }
        var number = pool.Allocate();
        number.Begin(damage.Position, -damage.Damage, Colour, NumberDisplay.IntegerFormat);
        _shown.Add(new(target, number, Clock.Time, damage.Damage));
    }
}
