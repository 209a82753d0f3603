using Kelmora.Foundation;

namespace Kelmora.Units;

/// <summary>Counts the shots of a volley: one after the other at an even rate, then a pause.</summary>
internal struct ShootVolley
{
    private TimedEvent<int> _lastShoot;

    public readonly bool IsRunning => _lastShoot.IsSet;

    /// <summary>True when the pause after the last volley is over.</summary>
    public readonly bool IsReady(float cooldown) => !IsRunning && _lastShoot.TimeSinceEvent > cooldown;

    public void Begin() => _lastShoot.Set(0);

    /// <summary>Gives the number of the next shot when one is due; call it until it returns false. A full volley ends itself.</summary>
    public bool TakeDue(float rate, int most, out int number)
    {
        number = _lastShoot.Value;
        if (!IsRunning)
            return false;
        var due = (int)MathF.Floor(_lastShoot.TimeSinceEvent * rate);
        if (number < Math.Min(due, most))
        {
            _lastShoot.SetNoNotify(number + 1);
            return true;
        }
        if (due > most)
            _lastShoot.Set(number, false);
        return false;
    }
}
