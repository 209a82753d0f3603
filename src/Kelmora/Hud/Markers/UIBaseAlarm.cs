using Kelmora.Bases;
using Kelmora.Engine.Interface;
using Kelmora.Foundation;
using Kelmora.Gui;

namespace Kelmora.Hud;

/// <summary>Shows the name of a base that is attacked, and a button that leads there.</summary>
public sealed class UIBaseAlarm : Component
{
    /// <summary>Seconds within which another hit belongs to the same attack, even if the damage was repaired meanwhile.</summary>
    private const float SameAttack = 60;

    /// <summary>The text "Name".</summary>
    public DynamicText DynamicText = new();

    /// <summary>The bar with the health of the beacon.</summary>
    public Slider? HealthBar;

    /// <summary>The glow behind the bar.</summary>
    public Graphic? HPBacking;

    public Button? VisitButton;

    /// <summary>The sound of the alarm, played once for each attack.</summary>
    public AudioClipBundle? Sound_Alarm;

    /// <summary>When each base was last attacked.</summary>
    private readonly Dictionary<BaseSegment, TimedEvent> _struck = [];

    /// <summary>The base that is attacked; null when there is none.</summary>
    public BaseSegment? Segment { get; private set; }

    /// <summary>Sounds the alarm for a base. Called again and again while the attack lasts, but played only once.</summary>
    public void Warn(BaseSegment segment)
    {
        if (_struck.GetValueOrDefault(segment).TimeSinceEvent > SameAttack)
            Sound_Alarm.PlayOrNull();
        _struck[segment] = TimedEvent.Now;
    }

    public void Initialise(BaseSegment? segment)
    {
        Segment = segment;
        SceneObject.Active = segment is not null && !IsInTheWay;
        ShowName();
    }

    /// <summary>
    /// Whether the alarm is shown for a base: when sleepers strike its beacon. Damaged fences don't count, and neither does a
    /// wave that the player is watching.
    /// </summary>
    public static bool ComputeShouldDisplayFor(BaseSegment segment) =>
        !IsFoughtInView(segment) && Array.Exists(segment.Activators, static beacon => beacon is { IsUnderAttack: true, HasFallen: false });

    /// <summary>Shows the attacked base.</summary>
    public void VisitBase()
    {
        if (Segment.IsAlive())
            UIPlay.Instance?.BeginViewSegment(Segment);
    }

    protected override void OnAfterFrame()
    {
        HPBacking?.Color = HPBacking.Color.SetA(0.8f + 0.2f * MathF.Sin(3 * TimedEvent.Clock));
        if (Segment is null)
            return;
        HealthBar?.SetWithoutEvent(Segment.Activators is [{ MaxHitPoints: > 0 } beacon, ..] ? (float)beacon.HitPoints / beacon.MaxHitPoints : 1);
        ShowName();
    }

    private static bool IsFoughtInView(BaseSegment segment) =>
        UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Base } hud && ReferenceEquals(hud.ActiveSegment, segment)
        && segment.IsInBattle;

    /// <summary>
    /// True while the player views a base. The plate would cover the base there, and the list at the right shows the alarm
    /// instead.
    /// </summary>
    private static bool IsInTheWay => UIPlay.Instance is { ViewMode: UIPlay.ViewModes.Base };

    private void ShowName()
    {
        if (Segment is null)
            return;
        DynamicText.SetDynamic("Name", Segment.Configuration.Name ?? "");
        DynamicText.Push();
    }
}
