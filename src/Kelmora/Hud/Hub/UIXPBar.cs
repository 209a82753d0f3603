using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Store;
using Kelmora.Units;

namespace Kelmora.Hud;

/// <summary>The bar with the hero's experience. The hero reaches his next level when the bar has visibly filled.</summary>
public sealed class UIXPBar : UIPlayComponent, IUpdatable
{
    private const float MarkDelay = 0.3f;
    private const float MarkDuration = 1;
    private const float Shut = 0.0001f;

    /// <summary>The text that says what a new level brings.</summary>
    public string LevelNote = "";

    public AudioClipBundle? Sound_Level;

    public Slider? XPSlider;

    /// <summary>The part of the bar that marks the latest gain.</summary>
    public Image? Indicator;

    private ESoldier? _hero;
    private TimedEvent _lastXPEvent;
    private Updatables.Reference _updateBinding;

    void IUpdatable.OnUpdate()
    {
        if (!_hero.IsAlive() || XPSlider is null)
        {
            _updateBinding.Dispose();
            return;
        }
        var experience = _hero.UncommittedXP;
        var target = experience.Capacity > 0 ? Scalar.Clamp01((float)(experience.Amount / experience.Capacity)) : 0;
        XPSlider.SetWithoutEvent(Easing.PowerEase(XPSlider.Value, target, 2, Clock.FrameTime));
        if (UpdateIndicator(XPSlider.Value) < 1 || XPSlider.Value != target)
            return;
        _updateBinding.Dispose();
        if (experience.Capacity <= 0 || !experience.IsCapped)
            return;
        _hero.LevelUp();
        Sound_Level.PlayOrNull();
        PlayUI?.Run(TellOfLevel(_hero, _hero.Level));
    }

    /// <summary>
    /// Shows a notice for a new level. During a wave it waits, because the plate of the wave is in the same place. Of several
    /// levels, only the last is shown.
    /// </summary>
    private IEnumerator<Wait> TellOfLevel(ESoldier hero, int level)
    {
        while (this.IsAlive() && World is { IsInWave: true })
            yield return Wait.Frame;
        if (this.IsAlive() && hero.IsAlive() && hero.Level == level)
            PlayUI?.ShowNotice($"Level {level + 1}", LevelNote, null);
    }

    protected override void OnFirstFrame()
    {
        XPSlider?.SetWithoutEvent(0);
        _hero = World?.Soldier;
        if (_hero is null)
            return;
        _hero.UncommittedXP.OnChanged += Follow;
        Follow(default, 0);
    }

    protected override void OnDestroy()
    {
        if (_hero.IsAlive())
            _hero.UncommittedXP.OnChanged -= Follow;
        _updateBinding.Dispose();
    }

    private void Follow(ResourceItemCapped.Changes change, double delta)
    {
        if (!_updateBinding.IsValid && Play is { } play)
            _updateBinding = play.OnUpdate.Register(0, this);
        // Experience beyond the full bar doesn't restart the animation, or the level would never come while the hero keeps
        // killing.
        if (change != ResourceItemCapped.Changes.Amount || delta != 0)
            _lastXPEvent.Set();
    }

    /// <summary>Moves the left edge of the mark towards the right one. Returns 1 when it has arrived.</summary>
    private float UpdateIndicator(float fill)
    {
        if (Indicator is null)
            return 1;
        var step = Scalar.Clamp01(Easing.StatefulPowerInOut(_lastXPEvent.TimeSinceEvent - MarkDelay, TimedEvent.ClockDelta, MarkDuration));
        var rect = Indicator.RectTransform;
        var left = rect.AnchorMin.X + (fill - rect.AnchorMin.X) * step;
        rect.SetAnchors(rect.AnchorMin with { X = left }, rect.AnchorMax with { X = fill });
        Indicator.Enabled = MathF.Abs(fill - left) > Shut;
        return step;
    }
}
