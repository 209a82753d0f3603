namespace Kelmora.Rendering;

/// <summary>Lets entities flash in a colour.</summary>
[FrameOrder(FrameOrders.Flashes)]
public sealed class MonoEntityEffects : Component
{
    private static readonly Color32 Off = new(0, 0, 0, 0);

    private readonly List<EntityFlash> _flashes = [];

    public readonly record struct EntityFlash(MonoEntity Entity, float BeginTime, Color32 Color, int Count, float Duration);

    /// <summary>
    /// Lets an entity flash a number of times within a duration, in seconds. Ignored while it flashes in this colour already,
    /// because under constant fire the flashes would never end.
    /// </summary>
    public void BeginFlash(MonoEntity entity, Color32 color, int count, float duration)
    {
        foreach (var flash in _flashes)
            if (ReferenceEquals(flash.Entity, entity) && flash.Color == color)
                return;
        _flashes.Add(new(entity, Clock.Time, color, count, duration));
        Enabled = true;
    }

    public void NotifyEntityDestroyed(MonoEntity entity)
    {
        for (var i = _flashes.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_flashes[i].Entity, entity))
                _flashes.RemoveAt(i);
    }

    public void SetEntityPulsing(MonoEntity entity, PulseModes mode) => (entity as IEntityPulseEffect)?.SetPulseEffect(mode);

    protected override void OnAfterFrame()
    {
        for (var i = 0; i < _flashes.Count;)
        {
            var flash = _flashes[i];
            var phase = (Clock.Time - flash.BeginTime) / flash.Duration;
            var isAlive = flash.Entity.IsAlive();
            var isOver = !isAlive || !(phase < 1);
            if (isAlive)
                flash.Entity.SetHighlight(isOver ? flash.Entity.RestingHighlight : ((int)(phase * 2 * flash.Count) & 1) != 0 ? Off : flash.Color);
            if (isOver)
                _flashes.RemoveAt(i);
            else
                i++;
        }
        if (_flashes.Count == 0)
            Enabled = false;
    }
}
