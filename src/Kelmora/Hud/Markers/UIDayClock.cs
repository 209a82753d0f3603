using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>
/// A dial with sun and moon. Its panel shows the time until the next day and night. A sound is played at daybreak and at
/// nightfall.
/// </summary>
public sealed class UIDayClock : UIPlayComponent, IFoldOut
{
    private const float FullDay = 360;
    private const float Daybreak = 90;
    private const float Nightfall = 270;
    private const float Swing = 60;
    private const float SlideSeconds = 0.2f;

    /// <summary>
    /// The texts for the present phase and the next one: the names "CName" and "NName", the events that begin them, "CEdge" and
    /// "NEdge", and the time until those, "CTime" and "NTime".
    /// </summary>
    public DynamicText DynamicText = new();

    /// <summary>The picture that turns past its window, with the sun by day and the moon by night.</summary>
    public Image? Icon;

    public Sprite? Sun;
    public Sprite? Moon;

    /// <summary>The sounds of daybreak and of nightfall.</summary>
    public PhaseEffect[] PhaseEffects = [];

    /// <summary>The panel with the times, which is moved by its pivot.</summary>
    public RectTransform? Panel;

    /// <summary>The control that opens the panel. A click elsewhere closes the panel.</summary>
    public SceneObject? Key;

    /// <summary>The hint of the dial. It is off while the panel is open, because it would cover the times.</summary>
    public UIHint? Hint;

    public Color DayColor = new(1, 0.92156863f, 0.015686275f);
    public Color NightColor = new(0, 0, 1);

    private TimedEvent _isOpen;
    private float _oldTime = -1;

    public record struct PhaseEffect(AudioClipBundle? SoundEffect);

    public bool IsOpen => _isOpen.IsSet;

    public void ToggleVisible()
    {
        _isOpen.Set(!_isOpen.IsSet);
        Hint?.Enabled = !_isOpen.IsSet;
    }

    public bool FoldAway()
    {
        if (!IsOpen)
            return false;
        ToggleVisible();
        return true;
    }

    /// <summary>The phase of a time: 0 by day, 1 by night.</summary>
    public static int TimeToPhase(float time) => (int)(Scalar.Repeat((time - Daybreak) / FullDay, 1) * 2);

    public static string GetPhaseName(int phase) => phase == 0 ? "Day" : "Night";
    public static string GetPhaseEdgeName(int phase) => phase == 0 ? "Daybreak" : "Nightfall";
    public static float GetPhaseEdgeTime(int phase) => phase == 0 ? Daybreak : Nightfall;

    /// <summary>The time until a phase begins, on a dial where a full turn is 24 hours.</summary>
    public static TimeSpan GetTimeUntilPhase(float time, int phase) =>
        TimeSpan.FromDays(Scalar.Repeat((GetPhaseEdgeTime(phase) - time) / FullDay, 1));

    /// <summary>Whether the clock has passed a moment of the day between two frames.</summary>
    internal static bool GetPasses(float before, float now, float moment) => GetDistance(before, moment) < 0 && GetDistance(now, moment) >= 0;

    protected override void OnFrame()
    {
        if (World?.TimeOfDay is not { } day)
            return;
        if (IsOpen && Key is not null && PointerSystem.Current?.IsSelectedWithin(Key) == false)
            FoldAway();
        var time = day.Time;
        var phase = TimeToPhase(time);
        if (SlidePanel() > 0)
            ShowTimes(day, phase);
        if (time == _oldTime)
            return;
        if (_oldTime < 0)
            _oldTime = time;
        if (Icon is not null)
        {
            Icon.Transform.LocalRotation = Turn.Euler(0, 0, (0.5f - Scalar.Repeat((time - Daybreak) / FullDay * 2, 1)) * Swing);
            Icon.Sprite = phase == 0 ? Sun : Moon;
            Icon.Color = phase == 0 ? DayColor : NightColor;
        }
        PlayCue(time, day.Rate);
        _oldTime = time;
    }

    /// <summary>Moves the panel. Returns how far it was open before, 0 to 1.</summary>
    private float SlidePanel()
    {
        if (Panel is not { Pivot: var pivot })
            return 0;
        var target = _isOpen.IsSet ? 1 : 0;
        if (_oldTime >= 0 && pivot.X == target)
            return pivot.X;
        var step = Easing.StatefulPowerInOut(_isOpen.TimeSinceEvent, TimedEvent.ClockDelta, SlideSeconds);
        Panel.Pivot = pivot with { X = Scalar.Clamp01(Scalar.Lerp(pivot.X, target, step)) };
        Panel.SceneObject.Active = Panel.Pivot.X > 0;
        return pivot.X;
    }

    private void ShowTimes(TimeOfDay day, int phase)
    {
        var next = (phase + 1) % 2;
        DynamicText.SetDynamic("CName", GetPhaseName(phase));
        DynamicText.SetDynamic("NName", GetPhaseName(next));
        DynamicText.SetDynamic("CEdge", GetPhaseEdgeName(phase));
        DynamicText.SetDynamic("NEdge", GetPhaseEdgeName(next));
        DynamicText.SetDynamic("CTime", GetWait(day, phase), TextExt.TimeFormat.TinySecondsPlus);
        DynamicText.SetDynamic("NTime", GetWait(day, next), TextExt.TimeFormat.TinySecondsPlus);
        DynamicText.Push();
    }

    /// <summary>The time until a phase begins, in real time, because hours of the game would be taken for real ones.</summary>
    private static TimeSpan GetWait(TimeOfDay day, int phase) => day.IsHeld ? TimeSpan.MaxValue :
        TimeSpan.FromSeconds(GetTimeUntilPhase(day.Time, phase).TotalDays * FullDay / (day.Rate > 0 ? day.Rate : day.BaseRate)).ToWholeUnits();

    /// <summary>
    /// Plays the sound for daybreak or nightfall. The delay of the sound sets how long before or after that moment it is played.
    /// </summary>
    private void PlayCue(float time, float rate)
    {
        var phase = TimeToPhase(time + Daybreak);
        if (phase < PhaseEffects.Length && PhaseEffects[phase].SoundEffect is { } sound
            && GetPasses(_oldTime, time, GetPhaseEdgeTime(phase) + sound.Delay.Base * rate))
            sound.Begin().SetDelay(0).Play();
    }

    private static float GetDistance(float time, float moment)
    {
        var distance = time - moment;
        return distance - FullDay * MathF.Round(distance / FullDay, MidpointRounding.ToEven);
    }
}
