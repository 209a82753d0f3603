namespace Kelmora;

public sealed partial class TimeOfDay
{
    private const float LeastFade = 0.001f;

    private readonly List<LightOverride> _overrides = [];
    private int _nextId;

    /// <summary>A light that is blended over the light of the day.</summary>
    public sealed class LightOverride
    {
        public int Id { get; init; }

        /// <summary>How strongly the light applies, from 0 to 1. Negative while it fades out.</summary>
        public float Intensity;

        /// <summary>The change of the intensity per second. When it is 0, the owner sets the intensity.</summary>
        public float AutoRate;

        public required LightSnapshot Capture { get; init; }

        public bool IsDisabled => Intensity < 0;
    }

    public LightOverride BeginOverride(LightSnapshot lighting, float autoRate)
    {
        var added = new LightOverride { Id = _nextId++, AutoRate = autoRate, Capture = lighting };
        _overrides.Add(added);
        return added;
    }

    /// <summary>Starts to fade out all overrides with this snapshot.</summary>
    public void EndOverride(LightSnapshot lighting)
    {
        foreach (var item in _overrides)
            if (ReferenceEquals(item.Capture, lighting) && !item.IsDisabled)
                item.Intensity = MathF.Min(-item.Intensity, -LeastFade);
    }

    public void RemoveOverride(ref LightOverride? item)
    {
        if (item is null)
            return;
        _overrides.Remove(item);
        item = null;
    }

    private void UpdateOverrides(float frameTime)
    {
        for (var i = 0; i < _overrides.Count; i++)
        {
            var item = _overrides[i];
            var wasFading = item.IsDisabled;
            item.Intensity = Scalar.MoveTowards(item.Intensity, 1, frameTime * item.AutoRate);
            if (wasFading && !item.IsDisabled)
                _overrides.RemoveAt(i--);
        }
    }
}
