using Kelmora.Foundation;

namespace Kelmora;

/// <summary>
/// Sets the speed of the game by requests for slow motion or fast forward. Each request fades in and out in unscaled
/// time, and a newer one overrides the older ones.
/// </summary>
public sealed partial class TimeScaleManager : Component, IReferencedByIdCollection<TimeScaleManager.Modifier, TimeScaleManager.Reference>
{
    private static short _lastId;

    private readonly List<Modifier> _modifiers = [];

    /// <summary>
    /// Requests a speed of the game for a duration in unscaled seconds. With float.MaxValue the
    /// request lasts until it is ended.
    /// </summary>
    public Reference BeginTimeModifier(float timeFactor, float duration, float inDur, float outDur)
    {
        // Requests that have ended no longer have any effect.
        _modifiers.RemoveAll(static modifier => modifier.EndTime < Clock.UnscaledTime);
        var modifier = new Modifier
        {
            Id = unchecked(_lastId++),
            BeginTime = Clock.UnscaledTime,
            EndTime = Clock.UnscaledTime + duration,
            InDur = inDur,
            OutDur = outDur,
            TimeFactor = timeFactor,
        };
        _modifiers.Add(modifier);
        return new Reference { P = this, IdData = ReferencedByIdExt.EncodeId(modifier.Id, (short)(_modifiers.Count - 1)) };
    }

    /// <summary>
    /// Stops the time of the game behind a page that covers the world, until the reference is disposed.
    /// </summary>
    public static void Rest(ref Reference rest)
    {
        if (!rest.IsValid && Game.Instance is { Play.TimeScale: { } time })
            rest = time.BeginTimeModifier(0, float.MaxValue, 0, 0);
    }

    /// <summary>Lets a request fade out after the delay, and clears the reference.</summary>
    public void EndTimeModifier(ref Reference reference, float delay)
    {
        var modifier = reference.Get();
        modifier.EndTime = MathF.Min(modifier.EndTime, Clock.UnscaledTime + delay + modifier.OutDur);
        reference.Set(modifier);
        reference = Reference.None;
    }

    IList<Modifier> IReferencedByIdCollection<Modifier, Reference>.GetItems() => _modifiers;

    public float GetTimeScale()
    {
        float weights = 0, scale = 0;
        var now = Clock.UnscaledTime;
        for (var i = _modifiers.Count - 1; i >= 0; i--)
        {
            var modifier = _modifiers[i];
            var weight = (1 - weights) * Ease(now - modifier.BeginTime, modifier.InDur) * Ease(modifier.EndTime - now, modifier.OutDur);
            weights += weight;
            scale += modifier.TimeFactor * weight;
        }
        return weights < 1 ? scale + (1 - weights) : scale;
    }

    protected override void OnAfterFrame() => SetTimeScale(GetTimeScale());

    // The next run has to start at normal speed.
    protected override void OnDisable() => SetTimeScale(1);

    /// <summary>Sets the speed of the game. While the time stands still, the world's sounds are silent.</summary>
    private static void SetTimeScale(float scale)
    {
        var (isResting, wasResting) = (scale <= 0, Clock.TimeScale <= 0);
        Clock.TimeScale = scale;
        if (isResting != wasResting && AudioManagerKv.Instance is { NoCameraSnapshot: { } silent } audio && audio.IsAlive())
            audio.RegisterSnapshotEnable(silent, isResting);
    }

    private static float Ease(float elapsed, float duration) =>
        duration <= 0 ? elapsed > 0 ? 1 : 0 : Scalar.Clamp01(elapsed / duration);
}
